import { isText } from '@ruvo/protocol/values/json-record';
import { inOnePiece } from './in-one-piece';
import { currentLocale, isRtlLocale, trf } from './lookup';

type Part = string | false | null | undefined;

const FROM_THE_RIGHT = '\u200F';

/** The parts that there are, as one line. */
export const joined = (...parts: Part[]): string => joinedBy(' · ', ...parts);

/** A thing, and what is to be said of it: "Server: Ruvo Cloud". */
export const named = (name: string, value: string): string => trf('{name}: {value}', { name, value });

/** Stands between the things of a list within a sentence. */
export function comma(): string {
  if (['ar', 'fa'].includes(currentLocale())) return '، ';
  return hasWideMarks() ? '、' : ', ';
}

/** Their marks bring the room that follows. */
const hasWideMarks = () => ['ja', 'zh-CN', 'zh-TW'].includes(currentLocale());

/** Stands between two sentences. */
export const sentenceGap = () => (hasWideMarks() ? '' : ' ');

export const sentences = (...parts: Part[]): string => parts.filter(isText).join(sentenceGap());

/** In texts from the right the first part stands on the right, whatever language it is in. Numbers run with the line. */
export function joinedBy(between: string, ...parts: Part[]): string {
  const line = parts
    .filter(isText)
    .map((part) => (/\p{L}/u.test(part) ? inOnePiece(part) : part))
    .join(between);
  return line && isRtlLocale() ? FROM_THE_RIGHT + line : line;
}
