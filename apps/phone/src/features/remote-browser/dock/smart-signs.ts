import { Platform } from 'react-native';

/** Quotes are different ones in each language. */
const SIGNS: [smart: RegExp, typed: string][] = [
  [/[‘’‚‹›]/g, "'"],
  [/[“”„«»]/g, '"'],
  [/[–—]/g, '--'],
];

/** iPhones put other signs in the place of some that are typed. In a password or an address they would be wrong. */
export const plainSigns = (text: string) =>
  SIGNS.reduce((plain, [smart, typed]) => plain.replace(smart, typed), text);

export const asTyped = (text: string) => (Platform.OS === 'ios' ? plainSigns(text) : text);
