interface CronField {
  min: number;
  max: number;
  /** Names in the order of their numbers, which begin at `min`. */
  names?: readonly string[];
}

const MONTHS = ['jan', 'feb', 'mar', 'apr', 'may', 'jun', 'jul', 'aug', 'sep', 'oct', 'nov', 'dec'];
const WEEKDAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'];

const FIELDS: readonly CronField[] = [
  { min: 0, max: 59 },
  { min: 0, max: 23 },
  { min: 1, max: 31 },
  { min: 1, max: 12, names: MONTHS },
  { min: 0, max: 7, names: WEEKDAYS },
];

const EXPRESSION_MAX = 100;

/** Whether the value is a cron expression of five fields: minute, hour, day of month, month, day of week. */
export function isValidCron(expression: unknown): boolean {
  if (typeof expression !== 'string' || expression.length > EXPRESSION_MAX) return false;
  const parts = expression.trim().split(/\s+/);
  if (parts.length !== FIELDS.length) return false;
  return FIELDS.every((field, at) => parts[at]?.split(',').every((item) => isValidItem(item, field)));
}

function isValidItem(item: string, field: CronField): boolean {
  const [span = '', step, ...moreSteps] = item.split('/');
  if (moreSteps.length > 0) return false;
  if (step !== undefined && !(toNumber(step) >= 1)) return false;
  if (span === '*') return true;

  const [first = '', last = first, ...moreEnds] = span.split('-');
  const from = numberOf(first, field);
  const to = numberOf(last, field);
  return moreEnds.length === 0 && from <= to;
}

/** The number that digits or a name stand for; NaN when the field has no such value. */
function numberOf(text: string, { min, max, names = [] }: CronField): number {
  const name = names.indexOf(text.toLowerCase());
  if (name >= 0) return min + name;
  const value = toNumber(text);
  return value >= min && value <= max ? value : Number.NaN;
}

/** NaN for anything but digits. Every comparison with NaN is false, so it never passes as valid. */
const toNumber = (text: string) => (/^\d+$/.test(text) ? Number(text) : Number.NaN);
