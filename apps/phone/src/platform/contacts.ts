import { Contact, ContactField, requestPermissionsAsync } from 'expo-contacts';
import { Platform } from 'react-native';
import type { PhoneContact } from './phone-data';

const FIELDS = [ContactField.FULL_NAME, ContactField.PHONES, ContactField.EMAILS] as const;

const written = (texts: (string | null | undefined)[]) => texts.flatMap((text) => text || []);

/** Asks for the permission to read them, unless the phone's owner has answered before. */
export const askForContacts = async (): Promise<boolean> => (await requestPermissionsAsync()).granted;

export async function findContacts(name: string, limit: number): Promise<PhoneContact[]> {
  // Android's side looks for names that end like this. A wildcard behind it finds those that go on.
  const pattern = Platform.OS === 'android' ? `${name}%` : name;
  const contacts = await Contact.getAllDetails(FIELDS, { name: pattern, limit });
  return contacts.map(({ id, fullName, phones, emails }) => ({
    id,
    name: fullName ?? '',
    phones: written(phones.map(({ number }) => number)),
    emails: written(emails.map(({ address }) => address)),
  }));
}
