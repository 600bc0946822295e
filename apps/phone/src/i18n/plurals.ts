// Which plural form a count takes in each of our languages. The phone's engine has no plural rules of its own.

type PluralCategory = 'zero' | 'one' | 'two' | 'few' | 'many' | 'other';

/** A rule sees the size of the count, its whole part, and whether it has a fraction. */
type Rule = (n: number, whole: number, fraction: boolean) => PluralCategory;

const within = (value: number, from: number, to: number) => value >= from && value <= to;
/**
 * Zero would pass the remainder test too, but has no "many" form, so it is ruled out first.
 */
const isMillions = (whole: number, fraction: boolean) => !fraction && whole !== 0 && whole % 1_000_000 === 0;

const never: Rule = () => 'other';
const exactlyOne: Rule = (n) => (n === 1 ? 'one' : 'other');
/**
 * The whole part decides, so 0, 0.5 and 1.5 are all "one", while 2.5 is "other" and 1,000,000 is
 * "many".
 */
const belowTwo: Rule = (_, whole, fraction) => {
  if (whole < 2) return 'one';
  return isMillions(whole, fraction) ? 'many' : 'other';
};
/**
 * 1.5 is "other" here, unlike in `belowTwo`; 3,000,000 is "many", but 1,000,001 is "other".
 */
const oneOrMillions: Rule = (n, whole, fraction) => {
  if (n === 1) return 'one';
  return isMillions(whole, fraction) ? 'many' : 'other';
};
const upToOne: Rule = (n) => (n <= 1 ? 'one' : 'other');
/**
 * The last digit decides, save for the teens: 21 is "one" and 22 is "few", but 11, 12, 5 and 20
 * are "many".
 */
const eastSlavic: Rule = (_, whole, fraction) => {
  if (fraction) return 'other';
  if (whole % 10 === 1 && whole % 100 !== 11) return 'one';
  return within(whole % 10, 2, 4) && !within(whole % 100, 12, 14) ? 'few' : 'many';
};
/**
 * Differs from `eastSlavic` in that 1 alone is "one": 21 is "many" here.
 */
const polish: Rule = (n, whole, fraction) => {
  if (fraction) return 'other';
  if (n === 1) return 'one';
  return within(whole % 10, 2, 4) && !within(whole % 100, 12, 14) ? 'few' : 'many';
};
const arabic: Rule = (n, whole, fraction) => {
  if (n === 0) return 'zero';
  if (n === 1) return 'one';
  if (n === 2) return 'two';
  // Fractions must leave before the whole part is looked at, or 3.5 would count as "few".
  if (fraction) return 'other';
  if (within(whole % 100, 3, 10)) return 'few';
  // 111 is "many", while 100, 101 and 102 are "other".
  return within(whole % 100, 11, 99) ? 'many' : 'other';
};
const hebrew: Rule = (n, whole, fraction) => {
  // 0.5 is "one", but 0 and 1.5 are "other".
  if (n === 1 || (whole === 0 && fraction)) return 'one';
  return n === 2 ? 'two' : 'other';
};

const RULES = new Map<string, Rule>([
  ['ar', arabic],
  ['es', oneOrMillions],
  ['fa', upToOne],
  ['fr', belowTwo],
  ['he', hebrew],
  ['hi', upToOne],
  ['id', never],
  ['it', oneOrMillions],
  ['ja', never],
  ['ko', never],
  ['pl', polish],
  ['pt-BR', belowTwo],
  ['ru', eastSlavic],
  ['th', never],
  ['uk', eastSlavic],
  ['vi', never],
  ['zh-CN', never],
  ['zh-TW', never],
]);

/**
 * The sign is dropped, so -1 counts like 1. Locales without an entry in `RULES`, such as "en" and
 * "de", go by `exactlyOne`.
 */
export function pluralCategory(locale: string, count: number): PluralCategory {
  const n = Math.abs(count);
  const whole = Math.trunc(n);
  return (RULES.get(locale) ?? exactlyOne)(n, whole, whole !== n);
}
