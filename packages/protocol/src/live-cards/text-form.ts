import { isRecord } from '../values/json-record';

/** Lists nested deeper than this are left out. */
const MAX_NESTING = 60;

/** Any JSON value as text. An object may have a "toString" of its own that is none, so none is asked for it. */
export function textForm(value: unknown, nesting = 0): string {
  if (!Array.isArray(value)) return isRecord(value) ? '[object Object]' : String(value);
  if (nesting > MAX_NESTING) return '';
  return value.map((entry) => (entry == null ? '' : textForm(entry, nesting + 1))).join(',');
}
