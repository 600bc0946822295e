// Checks recurrence rules (RFC 5545) as people, providers and the assistant write them.

const FREQUENCIES = ['SECONDLY', 'MINUTELY', 'HOURLY', 'DAILY', 'WEEKLY', 'MONTHLY', 'YEARLY'] as const;
type Frequency = (typeof FREQUENCIES)[number];

const WEEKDAY = /^(?:MO|TU|WE|TH|FR|SA|SU)$/i;
/**
 * A weekday with an optional place in the period: "MO", "2TU", or "-1FR" for the last Friday.
 */
const NTH_WEEKDAY = /^[+-]?\d{0,2}(?:MO|TU|WE|TH|FR|SA|SU)$/i;
const COUNTED = /^\d{1,6}$/;

/**
 * One to six digits, so from 1 to 999999.
 */
const isCount = (value: string) => COUNTED.test(value) && Number(value) >= 1;
/**
 * Builds a check for a list from a check for one item. Blanks around commas are fine, but "1,,2"
 * fails, because the empty item goes through the test too.
 */
const eachOf = (test: (item: string) => boolean) => (value: string) =>
  value.split(',').every((item) => test(item.trim()));

/** Where it may count from the end, there is no 0. */
const numbers = (min: number, max: number) =>
  eachOf((item) => {
    const number = /^[+-]?\d{1,3}$/.test(item) ? Number(item) : Number.NaN;
    // NaN fails both comparisons, so text that isn't a number is refused here. BYHOUR=0 passes,
    // BYMONTHDAY=0 doesn't.
    return number >= min && number <= max && (min >= 0 || number !== 0);
  });

/**
 * Also the list of known keys: a part that isn't in it makes the whole rule invalid. FREQ passes
 * with any value, because rruleFreq compares it with FREQUENCIES at the end.
 */
const PARTS = new Map<string, (value: string) => boolean>([
  ['FREQ', () => true],
  ['INTERVAL', isCount],
  ['COUNT', isCount],
  ['UNTIL', (value) => /^\d{8}(?:T\d{6}Z?)?$/.test(value)],
  ['WKST', (value) => WEEKDAY.test(value)],
  ['BYDAY', eachOf((item) => NTH_WEEKDAY.test(item))],
  ['BYSECOND', numbers(0, 60)],
  ['BYMINUTE', numbers(0, 59)],
  ['BYHOUR', numbers(0, 23)],
  ['BYMONTHDAY', numbers(-31, 31)],
  ['BYYEARDAY', numbers(-366, 366)],
  ['BYWEEKNO', numbers(-53, 53)],
  ['BYMONTH', numbers(1, 12)],
  ['BYSETPOS', numbers(-366, 366)],
]);

/** How often the rule repeats, or null when it is none. */
export function rruleFreq(text: string): Frequency | null {
  const rule = new Map<string, string>();
  for (const part of text
    .trim()
    .replace(/^RRULE:/i, '')
    .split(';')) {
    const at = part.indexOf('=');
    // Without "=" the position is -1, and `slice(0, -1)` would take nearly the whole part as the
    // key. Clamped to 0 the key is empty, and the rule is refused. A semicolon at the end does the
    // same, through its empty last part.
    const key = part.slice(0, Math.max(0, at)).toUpperCase();
    const value = part.slice(at + 1);
    if (key === '' || value === '' || rule.has(key) || !PARTS.get(key)?.(value)) return null;
    rule.set(key, value);
  }
  // RFC 5545 allows only one of the two ways to end a series.
  if (rule.has('COUNT') && rule.has('UNTIL')) return null;
  return FREQUENCIES.find((frequency) => frequency === rule.get('FREQ')?.toUpperCase()) ?? null;
}

export const isValidRrule = (text: string) => rruleFreq(text) !== null;

/** The first problem of an event's recurrence lines, in a sentence for people. */
export function recurrenceError(lines: readonly string[]): string | null {
  // Counts the lines that add dates. EXDATE only takes some away, so a list of nothing else is
  // refused at the end, while an empty list is fine.
  let dates = 0;
  for (const line of lines.map((text) => text.trim())) {
    const quoted = `"${line.slice(0, 60)}"`;
    if (/^RRULE:/i.test(line)) {
      // Validity comes first, so the message about frequency is given only for a rule that is
      // otherwise sound.
      const frequency = rruleFreq(line);
      if (!frequency) return `${quoted} is not a valid RRULE`;
      if (frequency === 'SECONDLY' || frequency === 'MINUTELY') {
        return 'Events can repeat hourly at most (FREQ=HOURLY); use an automation for faster schedules';
      }
      dates++;
    } else if (/^RDATE[;:]/i.test(line)) dates++;
    else if (!/^EXDATE[;:]/i.test(line)) return `${quoted} is not an RRULE, RDATE or EXDATE line`;
  }
  return lines.length > 0 && dates === 0 ? 'Recurrence needs an RRULE line' : null;
}
