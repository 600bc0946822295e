import { textOf, type Verbatim, verbatim, type Words } from './verbatim';

type Part = Words | number | false | null | undefined;

/** The spoken label of a control that shows more than one text. Absent parts and zeros are left out. */
export function speak(...parts: Part[]): Verbatim {
  const sentences = parts.map(spoken).filter(Boolean).join('. ');
  // A text that ends by itself, or leads on, needs no full stop.
  return verbatim(sentences.replace(/(?<=[.!?…:])\. /g, ' '));
}

function spoken(part: Part): string {
  if (!part) return '';
  return typeof part === 'number' ? String(part) : textOf(part);
}
