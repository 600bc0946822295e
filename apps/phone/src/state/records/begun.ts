import { isPlainRecord, type JsonRecord } from '@ruvo/protocol/values/json-record';
import { isSame } from './same';

/** What somebody has begun to change. */
export interface Begun<T> {
  value: T;
  /** What was saved when they began. */
  from: T;
}

/** To the letter: a blank at the end may be followed by another word. */
export const isEqual = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

const pick = (from: JsonRecord, names: string[]) =>
  Object.fromEntries(names.map((name) => [name, from[name]]));

/** Of a form, only what its writer has changed stays. The rest is as it was saved last. */
export function rebase<T>(written: Begun<T>, saved: T): Begun<T> {
  const { value, from } = written;
  if (!isPlainRecord(value) || !isPlainRecord(from) || !isPlainRecord(saved)) return written;
  const changed = Object.keys(value).filter((name) => !isEqual(value[name], from[name]));
  return { value: { ...saved, ...pick(value, changed) }, from: { ...saved, ...pick(from, changed) } };
}

/** What was changed here and elsewhere: of a form, only those parts. */
export function clash<T>({ value, from }: Begun<T>, saved: T): Partial<T> | null {
  if (isSame(from, saved) || isSame(value, saved)) return null;
  if (!isPlainRecord(value) || !isPlainRecord(from) || !isPlainRecord(saved)) return saved;
  const names = Object.keys(value).filter(
    (name) => !isSame(from[name], saved[name]) && !isSame(value[name], saved[name]),
  );
  return names.length > 0 ? (pick(saved, names) as Partial<T>) : null;
}
