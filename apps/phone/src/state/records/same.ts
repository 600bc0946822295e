import { isPlainRecord } from '@ruvo/protocol/values/json-record';

const MOMENT = /^\d{4}-\d\d-\d\dT/;

/** Whether the server has found what we have. It may add members, and writes times and texts in its own way. */
export function isSame(ours: unknown, found: unknown): boolean {
  if (Array.isArray(ours) && Array.isArray(found)) {
    return found.length === ours.length && ours.every((item, index) => isSame(item, found[index]));
  }
  if (isPlainRecord(ours) && isPlainRecord(found)) {
    return Object.entries(ours).every(([name, value]) => isSame(value, found[name]));
  }
  if (typeof ours !== 'string' || typeof found !== 'string') return (ours ?? null) === (found ?? null);
  return MOMENT.test(ours) ? Date.parse(ours) === Date.parse(found) : ours.trim() === found.trim();
}
