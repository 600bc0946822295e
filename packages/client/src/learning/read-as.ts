import { isPlainRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { nonsense } from '../calls/errors';

/**
 * What screens need of an answer: '' stands for a text, [] for any list, and [row] for one of such rows. A member whose name
 * ends with "?" may be missing.
 */
export type Needs = '' | readonly Needs[] | { readonly [member: string]: Needs };

/** Undefined for what nobody can show. Of a list, the rows that somebody can: there are none only where it is empty. */
function find(value: unknown, needs: Needs): unknown {
  if (needs === '') return typeof value === 'string' ? value : undefined;
  if (Array.isArray(needs)) {
    if (!Array.isArray(value)) return undefined;
    const [row = {}] = needs as readonly Needs[];
    const rows = needs.length === 0 ? value : value.flatMap((one) => find(one, row) ?? []);
    return rows.length > 0 || value.length === 0 ? rows : undefined;
  }
  if (!isPlainRecord(value)) return undefined;
  const found = { ...value };
  for (const [name, own] of Object.entries(needs)) {
    const member = name.replace('?', '');
    found[member] = find(value[member], own);
    if (found[member] === undefined && member === name) return undefined;
  }
  return found;
}

/** Fails when the answer makes no sense. */
export async function readAs<T>(needs: Needs, answer: Promise<unknown>): Promise<T> {
  const found = find(await answer, needs);
  if (found === undefined) throw nonsense();
  return found as T;
}

/** The list in an answer, whatever it is called there. */
export const anyListIn = (answer: unknown): unknown[] | undefined =>
  Array.isArray(answer) ? answer : Object.values(recordOf(answer)).find(Array.isArray);

/** Some servers send a list by itself, others under a name. */
export const readRowsAs = <Row>(row: Needs, answer: Promise<unknown>, name: string): Promise<Row[]> =>
  readAs(
    [row],
    answer.then((rows) => (Array.isArray(rows) ? rows : recordOf(rows)[name])),
  );
