import { trf } from '#/i18n/lookup';

/** "Detailed notes", for a word such as "detailed". Empty without one. */
export const depthWords = (depth: string): string => depth && trf('{depth} notes', { depth: capital(depth) });

export const capital = (word: string): string => word.charAt(0).toUpperCase() + word.slice(1);
