/*
 * Turns what an import has read into cards, and puts the number of skipped parts into a sentence
 * for people.
 */
import type { CardInput } from '@ruvo/protocol/learning/study-records';

export type ImportedCard = Pick<CardInput, 'kind' | 'front_md' | 'back_md' | 'tags'>;

export interface ImportResult {
  cards: ImportedCard[];
  /** How much of the text gave no card. */
  skipped: number;
  /** Says the same to people. */
  warnings: string[];
}

const CLOZE = /\{\{c\d+::/;

export function cardOf(front: string, back: string, tags = ''): ImportedCard {
  // Splitting blank or padded text leaves empty strings, which would otherwise become tags.
  const words = tags.split(/\s+/).filter(Boolean);
  return {
    kind: CLOZE.test(front) ? 'cloze' : 'basic',
    front_md: front,
    back_md: back,
    ...(words.length > 0 && { tags: words }),
  };
}

export function importResult(cards: ImportedCard[], skipped: number, [one, many, why]: readonly string[]) {
  const what = skipped === 1 ? one : many;
  // With 2 skipped, `many` and `why` complete the sentence; with 0 the list stays empty.
  return { cards, skipped, warnings: skipped > 0 ? [`Skipped ${skipped} ${what} ${why}.`] : [] };
}
