// Turns the arguments of an organization's work approval into a target and a few labelled rows.

import { capitalized } from '../values/capitalized';
import { clipText } from '../values/clip-text';
import { isRecord, type JsonRecord, recordOf } from '../values/json-record';
import { oneLine } from '../values/one-line';

export interface ApprovalPreview {
  target: string | null;
  rows: PreviewRow[];
  /** How many rows the limit left out. */
  hidden: number;
}

export interface PreviewRow {
  key: string;
  label: string;
  value: string;
}

interface HumanizeOptions {
  maxLen?: number;
  /** Says how many elements of a list are left out. */
  more?: (count: number) => string;
  /** Leaves nothing out, on as many lines as it takes. */
  whole?: boolean;
}

/** The arguments that may say whom or what an action is for, the most telling first. */
const TARGET_KEYS = [
  'to',
  'recipient',
  'recipients',
  'customer',
  'payee',
  'vendor',
  'company',
  'account',
  'channel',
  'workspace',
  'contact',
  'email',
];
const NAMING_KEYS = ['name', 'displayName', 'title', 'label', 'subject'];
const ADDRESS_KEYS = ['email', 'address', 'id'];

const DEEPEST_LIST = 2;
const SHORT_LIST = 4;
const SHOWN_OF_LONG = 3;

export function approvalView(
  holder: { argsPreview?: unknown },
  maxRows = 6,
  options: HumanizeOptions = {},
): ApprovalPreview {
  const preview = recordOf(holder.argsPreview);
  const entries = Object.entries(preview);
  const rows = entries
    .filter(([key]) =>
      options.whole ? !OWN.test(key) : !isInternal(key) && (plainKey(key) !== 'id' || entries.length > 1),
    )
    .map(([key, value]) => ({ key, label: labelOf(key), value: humanizeValue(value, options) }))
    .filter(({ value }) => value !== '');
  return {
    target: firstText(preview, TARGET_KEYS, (value) => humanizeValue(value, options)) || null,
    rows: rows.slice(0, maxRows),
    hidden: Math.max(0, rows.length - maxRows),
  };
}

/** One line for a value of any kind, empty when there is nothing to say. */
export function humanizeValue(value: unknown, options: HumanizeOptions = {}, depth = 0): string {
  const { maxLen = 160, more = (count: number) => `+${count} more`, whole = false } = options;
  if (whole) return wholeText(value);
  const clip = (text: string) => clipText(text, maxLen, maxLen - 3);
  if (!isRecord(value)) return clip(scalarText(value));
  if (depth > DEEPEST_LIST) return '';
  if (!Array.isArray(value)) return clip(recordText(value));

  const texts = value.map((element) => humanizeValue(element, options, depth + 1)).filter(Boolean);
  if (texts.length <= SHORT_LIST) return clip(texts.join(', '));
  return clip([...texts.slice(0, SHOWN_OF_LONG), more(texts.length - SHOWN_OF_LONG)].join(', '));
}

function wholeText(value: unknown): string {
  if (!isRecord(value)) return typeof value === 'string' ? value.trim() : scalarText(value);
  if (Array.isArray(value)) return value.map(wholeText).filter(Boolean).join('\n');
  const keys = Object.keys(value).map(plainKey).sort().join();
  const isPerson = (keys === 'name' || keys === 'email,name') && !Object.values(value).some(isRecord);
  if (isPerson) return recordText(value);
  const texts = Object.entries(value).map(([key, member]) => [spaced(key), wholeText(member)]);
  return texts
    .filter(([, text]) => text)
    .map(([key, text]) => `${key}: ${text}`)
    .join(Object.values(value).some(isRecord) ? '\n' : ', ');
}

function scalarText(value: unknown): string {
  if (typeof value === 'boolean') return value ? 'Yes' : 'No';
  if (typeof value !== 'string' && typeof value !== 'number') return '';
  return oneLine(String(value));
}

function recordText(record: JsonRecord): string {
  const name = firstText(record, NAMING_KEYS, scalarText);
  const email = firstText(record, ['email'], scalarText);
  if (name) return email && email !== name ? `${name} <${email}>` : name;
  return (
    firstText(record, ADDRESS_KEYS, scalarText) ||
    Object.entries(record)
      .map(([key, value]) => [spaced(key), scalarText(value)])
      .filter(([, text]) => text)
      .slice(0, 3)
      .map(([key, text]) => `${key}: ${text}`)
      .join(', ')
  );
}

/** The text of the first of `keys` that has one. Keys differing only in case or separators are the same. */
function firstText(record: JsonRecord, keys: string[], toText: (value: unknown) => string): string {
  const values = new Map(Object.entries(record).map(([key, value]) => [plainKey(key), value]));
  for (const key of keys) {
    const text = toText(values.get(plainKey(key)));
    if (text) return text;
  }
  return '';
}

const plainKey = (key: string) => key.replace(/[\s_-]+/g, '').toLowerCase();

const spaced = (key: string) => key.replace(/[_-]+/g, ' ');

/** What only the server needs to know of a call. */
const OWN = /^(?:_.*|idempotency_?key|execution_?(?:id|generation))$/i;

const isInternal = (key: string) =>
  key.startsWith('_') || /^(?:idempotencykey$|execution)/.test(plainKey(key));

/** "amountMinor" reads "Amount minor". */
function labelOf(key: string): string {
  const words = spaced(key.replace(/([a-z\d])([A-Z])/g, '$1 $2'))
    .trim()
    .toLowerCase();
  return capitalized(words);
}
