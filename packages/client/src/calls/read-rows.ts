import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { nonsense } from './errors';

/**
 * The rows of a list from outside, each read for itself. Fails where there may be some that nobody can read: only of a list
 * that is truly empty it is known that there are none.
 */
export function readRows<Row>(answer: unknown, read: (row: unknown) => Row | null): Row[] {
  const rows = Array.isArray(answer) ? answer.flatMap((row: unknown) => read(row) ?? []) : [];
  if (rows.length === 0 && !(Array.isArray(answer) && answer.length === 0)) {
    throw nonsense();
  }
  return rows;
}

/** Reads a row that has an id. `missing` stands in for what it lacks, so that no screen fails on it. */
export const rowReader =
  <Row>(missing: object) =>
  (value: unknown): Row | null => {
    const row = recordOf(value);
    if (!isText(row.id)) return null;
    const known = Object.entries(row)
      .filter(([name, member]) => member !== null || !(name in missing))
      .map(([name, member]) => [name, Array.isArray(member) ? member.filter((one) => one !== null) : member]);
    return { ...missing, ...Object.fromEntries(known) } as Row;
  };
