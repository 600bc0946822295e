import { textOf, type Verbatim, verbatim, type Words } from './verbatim';

/** The spoken label of a control that shows more than one text. */
export const speak = (...parts: (Words | number | false | null | undefined)[]): Verbatim =>
  verbatim(
    parts
      .map((part) => (typeof part === 'number' ? part || '' : part && textOf(part)))
      .filter(Boolean)
      .join('. ')
      .replace(/(?<=[.!?…])\. /g, ' '),
  );
