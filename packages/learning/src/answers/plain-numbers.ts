import { halfWidth } from '@ruvo/protocol/values/half-width';
import { plainDigits } from '@ruvo/protocol/values/plain-digits';

/** "½", "1½" and "x^½". */
const ONE_SIGN = /(\^\s?)?(\d{0,9})\s?([¼-¾⅐-⅞])/g;
// Elsewhere blanks stand for a product.
const MIXED = /(?<=^|[=,;(] ?)([+-]?)(\d{1,9}) (\d{1,3}) ?\/ ?(\d{1,3})(?!\d)/g;
const MIXED_TEX = /(?<=^|[=,;(] ?)([+-]?\d{1,9}) ?\\[dtc]?frac ?\{(\d{1,3})\} ?\{(\d{1,3})\}/g;
const THOUSANDS = /(?<=^|[=,;(] ?)[+-]?[1-9]\d{0,2}(?:[ '’]\d{3})+(?!\d)/g;

/** TeX sets a comma within a number so: "10{,}000", "1{,}5", "1.234{,}5". */
const TEX_THOUSANDS = /(?<![\d.,}])[1-9]\d{0,2}(?:(?:\{,\}\d{3})+(?!\d)|(?:\.\d{3})+(?=\{,\}))/g;
/** And a blank: "10\,000". */
const TEX_BLANK = /(?<=\d)\\[,;: ](?=\d{3}(?!\d))/g;

const fraction = (whole: string, above: string, below: string) =>
  `${Number(whole) * Number(below) + Number(above)}/${below}`;

/** Letters of Russian and Ukrainian keyboards that look like those of formulas. */
const CYRILLIC = 'авекмнорстухі';
const LATIN = 'abekmhopctyxi';

function asLatin(letter: string): string {
  const small = letter.toLowerCase();
  const latin = LATIN.charAt(CYRILLIC.indexOf(small));
  return letter === small ? latin : latin.toUpperCase();
}

export const withLatin = (formula: string) => formula.replace(/[авекмнорстухі]/gi, asLatin);

/** "СО2" and "2х", but "мама" isn't "mama". */
const isFormula = (word: string) => /\p{L}\p{N}|^\p{N}*\p{L}$/u.test(word);

/** The text with its numbers as everybody reads them: "٣٫٥" is "3.5", "1½" and "1 1/2" are "3/2", "10 000" is "10000". */
export const plainNumbers = (text: string): string =>
  halfWidth(plainDigits(text))
    .replace(TEX_THOUSANDS, (number) => number.replace(/\{,\}|\./g, ''))
    .replace(/(?<=\d)\{,\}(?=\d)/g, '.')
    .replace(TEX_BLANK, ' ')
    .replace(/[\p{L}\p{N}]+/gu, (word) => (isFormula(word) ? withLatin(word) : word))
    .replace(/[•∙]/g, '·')
    .replaceAll('،', ',')
    .replaceAll('٪', '%')
    .replace(/[−–]/g, '-')
    .replace(ONE_SIGN, (_, power: string | undefined, whole: string, sign: string) => {
      const [above = '', below = ''] = sign.normalize('NFKC').split('⁄');
      const value = fraction(whole, above, below);
      return power ? `^(${value})` : value;
    })
    .replace(/\s+/g, ' ')
    .trim()
    .replace(MIXED_TEX, '$1 $2/$3')
    .replace(MIXED, (mixed, sign: string, whole: string, above: string, below: string) =>
      Number(above) < Number(below) ? sign + fraction(whole, above, below) : mixed,
    )
    .replace(THOUSANDS, (number) => number.replace(/[ '’]/g, ''));
