import type { PhoneContact } from './phone-data';

/** A browser has no contacts. */
export const askForContacts = async (): Promise<boolean> => false;

export const findContacts = async (_name: string, _limit: number): Promise<PhoneContact[]> => [];
