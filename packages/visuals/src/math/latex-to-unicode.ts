// Writes formulas in plain characters, for when they can't be typeset. Whatever it doesn't know stays as it was written.

import { chemistry } from './chemistry';
import { END, SUB, SUP, writeSub, writeSup } from './scripts';
import { readArgument, readName, type TexReader } from './tex-reader';
import { ACCENTS, DOUBLE_STRUCK, FRACTIONS, FUNCTIONS, SCRIPT_LETTERS, SYMBOLS } from './tex-symbols';

/** A piece of a formula: normal text, or text to be set higher or lower. */
interface Run {
  text: string;
  script?: 'sup' | 'sub';
}

/**
 * Splits the converted text at the private marks, which the capturing group keeps among the
 * pieces. Only the outermost script opens a run, so "x^{a_{b}}" gives "x" and one raised "ab".
 */
export function latexRuns(tex: string): Run[] {
  const runs: Run[] = [];
  let depth = 0;
  for (const piece of convert(tex).split(/([\uE010-\uE012])/)) {
    if (piece === END) depth -= 1;
    else if (piece === SUP || piece === SUB) {
      depth += 1;
      if (depth === 1) runs.push({ text: '', script: piece === SUP ? 'sup' : 'sub' });
    } else if (piece) {
      // Within a script, text joins the run that its opener pushed; outside, it needs a new one,
      // or it would be raised with the last.
      const open = depth > 0 ? runs.at(-1) : undefined;
      if (open) open.text += piece;
      else runs.push({ text: piece });
    }
  }
  // A script with nothing in it has left an empty run.
  return runs.filter(({ text }) => text);
}

/**
 * The order matters: a script of one character gets its sign alone, as in "x^q", then the openers
 * left over take a bracket, as in "e^(iπ)", and the remaining ends close them. With the ends
 * replaced first, single characters would no longer be found.
 */
export const latexToUnicode = (tex: string): string =>
  convert(tex)
    .replace(
      /([\uE010\uE011])([^\uE010-\uE012])\uE012/gu,
      (_, opener, character) => signOf(opener) + character,
    )
    .replace(/[\uE010\uE011]/g, (opener) => `${signOf(opener)}(`)
    .replaceAll(END, ')');

const signOf = (opener: string) => (opener === SUP ? '^' : '_');

/** Longer ones stay as they are: groups within groups would cost too much. */
const LONGEST = 2000;

/**
 * Calls itself for each group through convertNext, so scripts and commands get text that is
 * converted already. A source beyond the limit comes back unread, with only its blanks tidied.
 */
function convert(source: string): string {
  const tex = source.replace(/\s+/g, ' ').trim();
  if (tex.length > LONGEST) return tex;
  const reader: TexReader = { tex, at: 0 };
  let text = '';
  while (reader.at < tex.length) {
    const character = tex.charAt(reader.at);
    reader.at += 1;
    if (character === '\\') text += command(readName(reader), reader, text);
    else if (character === '^') text += writeSup(convertNext(reader));
    else if (character === '_') text += writeSub(convertNext(reader));
    else text += CHARACTERS.get(character) ?? character;
  }
  // Four blanks or more become three, and two or three become one: "a \quad b" stays wider than
  // "a\quad b".
  return text
    .replace(/ {2,}/g, (blanks) => (blanks.length > 3 ? '   ' : ' '))
    .replace(/\s+(?=[,;.)])/g, '')
    .trim();
}

const convertNext = (reader: TexReader) => convert(readArgument(reader));

const CHARACTERS = new Map([
  ['{', ''],
  ['}', ''],
  ['&', ' '],
  ['-', '−'],
  ['*', '∗'],
  ["'", '′'],
]);

function command(name: string, reader: TexReader, before: string): string {
  const write = COMMANDS.get(name);
  if (write) return write(reader);
  const accent = ACCENTS.get(name);
  if (accent) return convertNext(reader) + accent;
  // "2\sin(x)" needs a blank before the name; after a blank or an opening bracket, or at the
  // start, there is none to add.
  if (FUNCTIONS.has(name)) return `${/[^\s(]$/.test(before) ? ' ' : ''}${name} `;
  return SYMBOLS.get(name) ?? name;
}

type Write = (reader: TexReader) => string;

const all = (names: string, write: Write) => names.split(' ').map((name): [string, Write] => [name, write]);

const inLetters =
  (letters: ReadonlyMap<string, string>): Write =>
  (reader) =>
    [...readArgument(reader)].map((letter) => letters.get(letter) ?? letter).join('');

const COMMANDS: ReadonlyMap<string, Write> = new Map([
  ...all('frac dfrac tfrac cfrac', fraction),
  ['sqrt', root],
  ['mathbb', inLetters(DOUBLE_STRUCK)],
  ...all('mathcal mathscr', inLetters(SCRIPT_LETTERS)),
  ...all('text textrm textit textbf mbox pu', readArgument),
  ...all('mathrm mathit mathbf operatorname boldsymbol bm mathsf mathtt', convertNext),
  ['ce', (reader) => chemistry(readArgument(reader))],
  ['binom', (reader) => `C(${convertNext(reader)}, ${convertNext(reader)})`],
  ...all('left right', withoutDot),
  ...all('big Big bigg Bigg bigl bigr Bigl Bigr displaystyle textstyle limits nolimits', () => ''),
  ...all('begin end', (reader) => {
    // Read only to move past the name of the environment, which would otherwise show up as text.
    readArgument(reader);
    return '';
  }),
  ['\\', () => '; '],
]);

function fraction(reader: TexReader): string {
  const above = convertNext(reader);
  const below = convertNext(reader);
  // One half has a character of its own, 3 over 7 has none and becomes "3⁄7", and a sum above gets
  // brackets: "(a+b)⁄2".
  return FRACTIONS.get(`${above}/${below}`) ?? `${inBrackets(above)}⁄${inBrackets(below)}`;
}

/** A part of a fraction that is neither one thing nor in brackets already. */
const inBrackets = (part: string) =>
  /^[√∛∜]?(?:[\p{L}\p{N}.]*|[([{][\s\S]*[)\]}])$/u.test(part) ? part : `(${part})`;

const ROOTS = new Map([
  ['', '√'],
  ['3', '∛'],
  ['4', '∜'],
]);

function root(reader: TexReader): string {
  const { tex, at } = reader;
  let index = '';
  if (tex.charAt(at) === '[') {
    // Without a closing bracket the index takes all that is left, and nothing remains under the
    // root: "\sqrt[n" gives "ⁿ√".
    const end = tex.indexOf(']', at);
    index = tex.slice(at + 1, end < 0 ? undefined : end);
    reader.at = end < 0 ? tex.length : end + 1;
  }
  const inside = convertNext(reader);
  // An index without its own root sign is raised before the plain one. Brackets show how far the
  // root reaches, which a single character doesn't need.
  return (ROOTS.get(index) ?? `${writeSup(index)}√`) + (inside.length > 1 ? `(${inside})` : inside);
}

/** The dot that stands for no bracket. */
function withoutDot(reader: TexReader): string {
  if (reader.tex.charAt(reader.at) === '.') reader.at += 1;
  return '';
}
