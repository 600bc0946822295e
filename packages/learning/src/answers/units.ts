// Whether two units are the same, however people write them.

import { plainForm } from './parse-number';

/** What people write out. But "pounds" may be £ or lb. */
const NAMES = new Map([
  ['percent', '%'],
  ['degree', '°'],
  ['deg', '°'],
  ['celsius', 'C'],
  ['fahrenheit', 'F'],
  ['kelvin', 'K'],
  ['meter', 'm'],
  ['metre', 'm'],
  ['inch', 'in'],
  ['inches', 'in'],
  ['foot', 'ft'],
  ['feet', 'ft'],
  ['mile', 'mi'],
  ['second', 's'],
  ['sec', 's'],
  ['minute', 'min'],
  ['mins', 'min'],
  ['hour', 'h'],
  ['hr', 'h'],
  ['kmh', 'km/h'],
  ['kph', 'km/h'],
  ['mph', 'mi/h'],
  ['gram', 'g'],
  ['tonne', 't'],
  ['lbs', 'lb'],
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
  ['kohm', 'kΩ'],
  ['kilohm', 'kΩ'],
  ['farad', 'F'],
  ['hertz', 'Hz'],
  ['tesla', 'T'],
  ['coulomb', 'C'],
  ['euro', '€'],
  ['eur', '€'],
  ['dollar', '$'],
  ['usd', '$'],
  ['yr', 'year'],
  ['per', '/'],
  ['squared', '2'],
  ['cubed', '3'],
]);
const PREFIX_NAMES = new Map([
  ['kilo', 'k'],
  ['centi', 'c'],
  ['milli', 'm'],
  ['mega', 'M'],
  ['micro', 'μ'],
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
  return unit ? PREFIX_NAMES.get(prefix) + unit : word.replace(/(?<=\p{L}{3})s$/u, '');
}

/** "m / s²", "m/s^2", "m s⁻²", "ms^-2", "m/s/s" and "m/s2" are one unit, "kg·m" and "kg m" another. */
const unitForm = (unit: string) =>
  plainForm(unit)
    .replace(/per cent/i, '%')
    .replace(
      /(square|cubic) (\p{L}+)/giu,
      (_, power: string, name: string) => name + (/^s/i.test(power) ? 2 : 3),
    )
    .replace(/\p{L}{2,}/gu, symbolOf)
    // "dm³" and "cm⁻³"
    .replace(/(?<!\p{L})dm ?\^?(-?)3/gu, (_, below: string) => (below ? 'l-1' : 'l'))
    .replace(/(?<!\p{L})cm ?\^?(-?)3/gu, (_, below: string) => (below ? 'ml-1' : 'ml'))
    .replace(/(?<!\p{L})u(?=[AFVgm](?!\p{L}))/gu, 'μ')
    // "J/(mol·K)", "J/mol K" and "J/molK" are "J/mol/K".
    .replace(/\/ ?\(([^()]*)\)/g, (_, below: string) => `/${below.trim().replace(/[\s·*⋅]+/g, '/')}`)
    .replace(/(?<=\/ ?(?:k?g|mol|m\^?2?))[\s·*⋅]*K/, '/K')
    .replace(/\/ ?(\p{L}+) ?[\^*]{0,2} ?(\d?)/gu, (_, name: string, power: string) => `${name}-${power || 1}`)
    .replace(/[\s^*·⋅(){}]|\.$/g, '')
    .replace(/(\p{L}{1,3})-1\1-1/gu, '$1-2');

const SYMBOLS = '(?:m|g|s|A|K|mol|Hz|N|Pa|J|W|V|C|F|Ω|T|eV|B)';
/** One with a prefix, such as "mPa" and "nm", and the one product that looks like it. */
const TOLD_BY_CASE = new RegExp(`^(?:[pnμmkMGT]${SYMBOLS}|Nm)$`);
/** What "N/m" divides by is no part of its word. */
const WORDS = /\p{L}+(?!-)/gu;

const MOLAR = /^(?:M|mol[lL]-1)$/;

/** Capitals are often left out, or come by themselves: "5 Kg". But "mPa" isn't "MPa", nor "nm" "Nm". */
export function isSameUnit(key: string, given: string): boolean {
  const wanted = unitForm(key);
  // "20 C" can only be 20 °C where these are asked for.
  const written = unitForm(given).replace(/^[CF]$/i, /^°[CF]$/.test(wanted) ? '°$&' : '$&');
  if ([wanted, written].every((unit) => MOLAR.test(unit))) return true;
  if (wanted.toLowerCase() !== written.toLowerCase()) return false;
  const own = wanted.match(WORDS) ?? [];
  const isOther = (word: string, place: number) =>
    word !== own[place] && [word, own[place] ?? ''].every((unit) => TOLD_BY_CASE.test(unit));
  return !(written.match(WORDS) ?? []).some(isOther);
}
