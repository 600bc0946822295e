import { verbatim, type Words } from '#/design/text/verbatim';
import { trf } from '#/i18n/lookup';

/** "Detailed notes", for a word such as "detailed". */
export function depthWords(depth: string): Words | undefined {
  return depth ? verbatim(trf('{depth} notes', { depth: capital(depth) })) : undefined;
}

export const capital = (word: string): string => word.charAt(0).toUpperCase() + word.slice(1);
