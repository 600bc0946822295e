import { shownCommand } from '@ruvo/protocol/approvals/shown-command';
import { isPlainRecord } from '@ruvo/protocol/values/json-record';

/** A record with all of its texts as somebody must see them who decides about it: agents write what they like. */
export function asShown<Row>(record: Row): Row;
export function asShown(record: unknown): unknown {
  if (typeof record === 'string') return shownCommand(record);
  if (Array.isArray(record)) return record.map(asShown);
  if (!isPlainRecord(record)) return record;
  return Object.fromEntries(Object.entries(record).map(([name, value]) => [name, asShown(value)]));
}
