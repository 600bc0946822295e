import { getRandomValues } from 'expo-crypto';

/** Random enough for keys. */
export const randomBytes = (count: number): Uint8Array => getRandomValues(new Uint8Array(count));
