// Whether two units are the same, however people write them.

import { plainForm } from './parse-number';

/** What people write out. Money isn't among them: "pounds" may be £ or lb. */
const NAMES = new Map([
  ['percent', '%'],
  ['degree', '°'],
  ['celsius', 'C'],
  ['kelvin', 'K'],
  ['meter', 'm'],
  ['metre', 'm'],
  ['second', 's'],
  ['minute', 'min'],
  ['hour', 'h'],
  ['gram', 'g'],
  ['litre', 'l'],
  ['liter', 'l'],
  ['mole', 'mol'],
  ['newton', 'N'],
  ['pascal', 'Pa'],
  ['joule', 'J'],
  ['watt', 'W'],
  ['volt', 'V'],
  ['ampere', 'A'],
  ['amp', 'A'],
  ['ohm', 'Ω'],
  ['hertz', 'Hz'],
  ['tesla', 'T'],
  ['coulomb', 'C'],
]);
const PREFIX_NAMES = new Map([
  ['kilo', 'k'],
  ['centi', 'c'],
  ['milli', 'm'],
  ['mega', 'M'],
  ['micro', 'µ'],
  ['nano', 'n'],
]);
const PREFIXED = new RegExp(`^(${[...PREFIX_NAMES.keys()].join('|')})(.+)$`);

/** "kilometres" is "km". */
function symbolOf(word: string): string {
  const name = word.toLowerCase();
  const symbol = NAMES.get(name) ?? NAMES.get(name.replace(/s$/, ''));
  if (symbol) return symbol;
  const [, prefix = '', rest = ''] = PREFIXED.exec(name) ?? [];
  const unit = rest && (NAMES.get(rest) ?? NAMES.get(rest.replace(/s$/, '')));
  return unit ? PREFIX_NAMES.get(prefix) + unit : word;
}

/** "m / s²", "m/s^2", "m s⁻²", "ms^-2" and "m/s2" are one unit, "kg·m" and "kg m" another. */
const unitForm = (unit: string) =>
  plainForm(unit)
    .replace(/\p{L}{3,}/gu, symbolOf)
    .replace(/\/ ?(\p{L}+) ?[\^*]{0,2} ?(\d?)/gu, (_, name: string, power: string) => `${name}-${power || 1}`)
    .replace(/[\s^*·⋅(){}]|\.$/g, '');

const SYMBOLS = '(?:m|g|s|A|K|mol|Hz|N|Pa|J|W|V|C|F|Ω|T|l|L|eV|B|bit)';
/** One with a prefix, such as "mPa" and "nm", and the one product that looks like it. */
const TOLD_BY_CASE = new RegExp(`^(?:[pnµumkMGT]${SYMBOLS}|Nm)$`);
const WORDS = /\p{L}+/gu;

/** Capitals are often left out, or come by themselves: "5 Kg". But "mPa" isn't "MPa", nor "nm" "Nm". */
export function isSameUnit(key: string, given: string): boolean {
  const [wanted, written] = [unitForm(key), unitForm(given)];
  if (wanted.toLowerCase() !== written.toLowerCase()) return false;
  const own = wanted.match(WORDS) ?? [];
  return (written.match(WORDS) ?? []).every(
    (word, place) => word === own[place] || /^[a-z]?l$/i.test(word) || !TOLD_BY_CASE.test(word),
  );
}
