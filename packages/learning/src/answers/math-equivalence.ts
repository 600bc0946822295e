// Whether two formulas mean the same: they do when they agree wherever they are tried.

import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { compile, type Evaluate, variablesOf } from '@ruvo/visuals/expressions/compile';
import { type Expr, ExprError } from '@ruvo/visuals/expressions/expr';
import { latexToExpr, looksLikeLatex } from '@ruvo/visuals/expressions/latex-to-expr';
import { parse } from '@ruvo/visuals/expressions/parse';
import { isCalled, isGreek, withGreekNames } from '@ruvo/visuals/expressions/tokens';
import { OTHER_DEGREES } from './parse-number';
import { plainNumbers, withLatin } from './plain-numbers';

interface MathOptions {
  /** How many places have to agree. */
  points?: number;
  seed?: number;
  tolerance?: number;
}

export interface Equivalence {
  equivalent: boolean;
  /** Why it couldn't be decided, in a sentence for people. */
  error?: string;
}

const YES: Equivalence = { equivalent: true };
const NO: Equivalence = { equivalent: false };
const NEARLY_ZERO = 1e-9;

/** A power that is no mere number: "2ⁿ⁺¹" and "10⁻³". */
const RAISED = /[⁰¹²³⁴-⁹⁽⁾]*[⁺⁻ⁿˣ][⁰¹²³⁴-⁹⁺⁻⁽⁾ⁿˣ]*/g;

/** "Δt" is one thing, and no product: "Δv/Δt" isn't "v/t". */
const CHANGE = /\bDelta ?([A-Za-z]+)/g;

/** The text without TeX, and without the signs that many keyboards lack. */
function plain(text: string): string {
  const numbers = plainNumbers(
    withLatin(text)
      .replace(/\$|\\[()]/g, '')
      .replace(OTHER_DEGREES, '°'),
  ).replace(/^(?:\{([^{}]*)\}|\\\{(.*)\\\})$/, '$1$2');
  return (
    withGreekNames(looksLikeLatex(numbers) ? latexToExpr(numbers) : numbers)
      .replace(RAISED, (power) => `^(${power.normalize('NFKC')})`)
      .replaceAll('∞', ' infinity ')
      .replaceAll('<=', '≤')
      .replaceAll('>=', '≥')
      .replaceAll('!=', '≠')
      .replace(/\+\/-|(?<=^|=) ?\+-/g, '±')
      .replace(/(?<=\d) ?x ?(?=10 ?\^)/gi, '*')
      .replace(/[’‘′´`]/g, "'")
      .replace(/[″”"]/g, "''")
      .replace(/(?<![a-z])inf(?![a-z])/gi, 'infinity')
      .replace(/(?<=[,;] ?)\+ *(?=infinity)/g, '')
      .replace(/(?<=[)\]] ?)U(?= ?[([])/g, '∪')
      .replace(/ ?[₀-₉]+/g, (index) => `_${index.trim().normalize('NFKC')} `)
      // TeX sets "\\theta_1" apart.
      .replace(/ _(?=\w)/g, '_')
      .replace(CHANGE, (_, word: string) => `Delta_${isGreek(word) ? word : word.replace(/\B/, ' ')}`)
  );
}

/** Without the blanks that say nothing: "x = 2" and "x=2", but "2 3" isn't "23". */
const closeForm = (text: string) => {
  const form = plain(text).replace(/\s+(?!\w)|(?<!\w)\s+/g, '');
  return form.match(/[a-z]{5,}/gi)?.some((word) => !isGreek(word)) ? form.toLowerCase() : form;
};

interface Sides {
  /** Null for what is no equation. */
  left: string | null;
  right: string;
}

/** "f(x) = 2x", "y' = 2x" and "dy/dx = 2x" only say whose value it is. */
const FUNCTION = /^(?:[a-z]'*\([a-z]\)|[a-z]'+|\(*d[a-z]\)?\/\(?d[a-z]\)*)$/i;

function sidesOf(text: string): Sides {
  const [first = '', second, third] = text.split('=');
  if (third !== undefined)
    throw new ExprError('Too many "=" signs', first.length + (second?.length ?? 0) + 1);
  if (second === undefined) return { left: null, right: first.trim() };
  return { left: FUNCTION.test(first.trim()) ? null : first.trim(), right: second.trim() };
}

const NAME = /^[A-Za-z]\w*$/;

/** "y" in "y = 2x": it only names what is asked for. */
const isName = (text: string | null) => text !== null && NAME.test(text) && text !== 'pi' && text !== 'e';

/** "x₁" is "x1", and one of the values of "x". Phones begin with small letters: "f = ma". */
function isSameName(a: string | null, b: string | null): boolean {
  if (!NAME.test(a ?? '') || !NAME.test(b ?? '')) return false;
  const [one, other] = [a, b].map((name) => name?.toLowerCase()) as [string, string];
  const whole = (name: string) => name.replace('_', '');
  const bare = (name: string) => name.replace(/_\w+$|\d+$/, '');
  return whole(one) === whole(other) || bare(one) === other || one === bare(other);
}

/** An equation is moved to one side. */
function treeOf({ left, right }: Sides): Expr {
  if (left === null) return parse(right);
  if (left === '') throw new ExprError('Missing left side of "="', 0);
  if (right === '') throw new ExprError('Missing right side of "="', left.length + 1);
  return parse(`(${left}) - (${right})`);
}

/** Runs one step for the key or for the answer, and says whose text couldn't be read. */
function reading<T>(whose: 'key' | 'answer', step: () => T): T {
  try {
    return step();
  } catch (error) {
    if (!(error instanceof ExprError)) throw error;
    const about = whose === 'key' ? 'The answer key is not a valid expression' : "Couldn't read your answer";
    throw new Unreadable(`${about}: ${error.message}`);
  }
}

class Unreadable extends Error {}

export function mathEquivalent(key: string, answer: string, options: MathOptions = {}): Equivalence {
  // Not everything can be tried: "ln(x-3)" has no value where "x" is taken from.
  if (closeForm(key) === closeForm(answer)) return YES;
  const [wanted, given] = [partsOf(key), partsOf(answer)];
  if (wanted.length > 1 && wanted.length === given.length) {
    const isSame = wanted.every(
      (part, place) => mathEquivalent(part, given[place] ?? '', options).equivalent,
    );
    return isSame ? YES : NO;
  }
  try {
    return compared(key, answer, options);
  } catch (error) {
    if (error instanceof Unreadable) return { equivalent: false, error: error.message };
    throw error;
  }
}

function compared(key: string, answer: string, options: MathOptions): Equivalence {
  let wanted = reading('key', () => sidesOf(plain(key)));
  let given = reading('answer', () => sidesOf(plain(answer)));
  if (isName(wanted.left) && given.left === null) wanted = { ...wanted, left: null };
  else if (isName(given.left) && wanted.left === null) given = { ...given, left: null };
  else if (isSameName(wanted.left, given.left)) given = { ...given, left: wanted.left };
  const trees = [reading('key', () => treeOf(wanted)), reading('answer', () => treeOf(given))] as const;
  const isEquation = wanted.left !== null;
  if (isEquation !== (given.left !== null)) return NO;
  const variables = trees.map(variablesOf);
  const names = [...new Set(variables.flat())];
  const isOneConstant = variables.every((own) => own.includes('c') !== own.includes('C'));
  return agree(compile(trees[0]), compile(trees[1]), { ...options, names, isEquation, isOneConstant });
}

interface Trial extends MathOptions {
  names: readonly string[];
  isEquation: boolean;
  /** "+ c" and "+ C" are the same constant where only one of them is written. */
  isOneConstant: boolean;
}

function agree(key: Evaluate, answer: Evaluate, trial: Trial): Equivalence {
  const { names, isEquation, isOneConstant, points = 12, seed = 24_301, tolerance = 1e-6 } = trial;
  const random = seededRandom(seed);
  const values: [key: number, answer: number][] = [];
  for (let attempt = 0; attempt < 8 * points && values.length < points; attempt++) {
    const isOdd = attempt % 2 === 1;
    // "ln(x-3)" has its values further out, and "n!" among whole numbers.
    const isFar = attempt >= 4 * points;
    const valueAt = (chance: number) => {
      const near = isOdd ? 0.1 + 2.9 * chance : -3 + 6 * chance;
      return isFar ? Math.round(10 * near) : near;
    };
    const place = Object.fromEntries(names.map((name) => [name, valueAt(random())]));
    if (isOneConstant) place.c = place.C = place.c ?? place.C ?? 0;
    const [k, a] = [key(place), answer(place)];
    if (Number.isFinite(k) && Number.isFinite(a)) values.push([k, a]);
    else if (Number.isFinite(k) || (names.length === 0 && Number.isFinite(a) && isOdd)) return NO;
  }
  if (values.length < Math.min(points, 4)) {
    return { equivalent: false, error: "Couldn't find points where both expressions are defined." };
  }
  return (isEquation ? areMultiples : areClose)(values, tolerance) ? YES : NO;
}

type Values = readonly (readonly [key: number, answer: number])[];

/** What is small everywhere is held against its own size. */
function areClose(values: Values, tolerance: number): boolean {
  const size = Math.min(1, Math.max(...values.map(([k]) => Math.abs(k)))) || 1;
  return values.every(([k, a]) => Math.abs(k - a) <= tolerance * Math.max(size, Math.abs(k), Math.abs(a)));
}

/** Each equation, moved to one side, is the same number of times the other. */
function areMultiples(values: Values, tolerance: number): boolean {
  const isZero = (value: number) => Math.abs(value) < NEARLY_ZERO;
  const [first] = values.filter(([k, a]) => !isZero(k) && !isZero(a));
  const ratio = first ? first[1] / first[0] : 0;
  return values.every(([k, a]) =>
    isZero(k) || isZero(a)
      ? isZero(k) && isZero(a)
      : Math.abs(a / k - ratio) <= tolerance * Math.max(1, Math.abs(ratio)),
  );
}

const OR = /^\s+(?:or|oder|ou|of|eller|lub|veya|или|atau|hoặc|∨)\s+/i;
/** Also joins two solutions. Of two bounds it says something else than "or". */
const AND = /^\s+(?:and|und|et|en|och|ve|dan)\s+/i;

/** "x = 2 or x = -2" as its two solutions, and "x = ±2" too. */
export function splitList(text: string): string[] {
  const words = /[<>≤≥]/.test(text) ? [OR] : [OR, AND];
  const items = [''];
  let depth = 0;
  for (let place = 0; place < text.length; place++) {
    const sign = text.charAt(place);
    if ('([{'.includes(sign)) depth += 1;
    if (')]}'.includes(sign)) depth -= 1;
    const rest = depth === 0 && sign === ' ' ? text.slice(place, place + 40) : '';
    const or = words.map((word) => word.exec(rest)?.[0]).find(Boolean);
    if (or) place += or.length - 1;
    if (or || (depth === 0 && (sign === ',' || sign === ';'))) items.push('');
    else items.push(`${items.pop()}${sign}`);
  }
  return items
    .flatMap((item) => (item.includes('±') ? ['+', '-'].map((own) => item.replaceAll('±', own)) : item))
    .map((item) => item.trim())
    .filter(Boolean);
}

const withoutThousands = (text: string) =>
  text.replace(/(?<![\d.,])[1-9]\d{0,2}(?:,\d{3})+(?!\d| ?[*·×] ?10 ?[\^⁰¹²³⁴-⁹])/g, (number) =>
    number.replaceAll(',', ''),
  );

/** "]0; 1[" is "(0; 1)". */
const withRoundEnds = (text: string) => text.replace(/^\]/, '(').replace(/\[$/, ')');

/** "(1, 2)" or "(1|2)" as its parts, with the brackets that hold them: an interval may have others. */
function pointOf(text: string): string[] {
  const [, open, inside = '', end] = /^([([])(.*)([)\]])$/.exec(withRoundEnds(plain(text))) ?? [];
  const apart = inside.replace(/^([^|]*)\|([^|]*)$/, '$1;$2');
  const parts = open ? splitList(apart.includes(';') ? apart.replace(/(?<=\d),(?=\d)/g, '.') : apart) : [];
  return parts.length > 1 ? [...parts, `${open}${end}`] : [];
}

/** "x > 3" and "3 < x" as "3", "<" and "x". */
function boundsOf(text: string): string[] {
  const parts = plain(text).split(/(?<=[^<>≤≥])([<>≤≥])(?=[^<>≤≥])/);
  const isFalling = /[>≥]/.test(parts[1] ?? '');
  return isFalling ? parts.reverse().map((part) => FLIPPED.get(part) ?? part) : parts;
}

const FLIPPED = new Map([
  ['>', '<'],
  ['≥', '≤'],
]);

function partsOf(text: string): string[] {
  const point = pointOf(text);
  return point.length > 0 ? point : boundsOf(text);
}

/** Letters with the digits that are their index: "v0", "v_0", "m_1v_1". */
const INDEXED = /([A-Za-z]+)_?(\d+)/g;
const NUMBER_OR_WORD = /\d[\d.]*(?:e[+-]?\d+)?|([a-z]\w*)(\s?[\^⁰¹²³⁴-⁹])?/gi;

/** Physicists write "v0" for "v₀", and "R1R2" for a product. A function keeps its number: "sin2x", "log2". */
const withIndices = (text: string) =>
  plain(text).replace(NUMBER_OR_WORD, (all: string, word = '', power?: string) => {
    if (!/\d/.test(word)) return all;
    const product = all.replace(INDEXED, (written, letters: string, index: string) => {
      if (isCalled(letters)) return written;
      const name = isGreek(letters) ? letters : letters.slice(-1);
      return `${letters.slice(0, letters.length - name.length)} ${name}_${index} `;
    });
    const isOpen = power || isCalled(word.split(/[\d_]/).at(-1) ?? '');
    return isOpen || isName(product.trim()) ? product : `(${product})`;
  });

/** The same for texts that hold several answers, in any order. */
export function mathListEquivalent(key: string, answer: string, options?: MathOptions): Equivalence {
  const outcome = sameList(key, answer, options);
  if (outcome.equivalent || !/\p{N}/u.test(answer)) return outcome;
  return sameList(withIndices(key), withIndices(answer), options).equivalent ? YES : outcome;
}

function sameList(key: string, answer: string, options?: MathOptions): Equivalence {
  let wanted = splitList(plain(key));
  let given = splitList(plain(answer));
  if (wanted.length <= 1 && given.length <= 1) return mathEquivalent(key, answer, options);
  if (wanted.length !== given.length) {
    // Perhaps the commas belong to numbers, as in "10,000" and "x = 1,5".
    wanted = splitList(withoutThousands(plain(key)));
    given = splitList(withoutThousands(plain(answer)).replace(/(?<=\d),(?=\d)/g, '.'));
  }
  if (wanted.length !== given.length) return NO;
  for (const item of wanted) {
    const match = given.findIndex((other) => mathEquivalent(item, other, options).equivalent);
    if (match < 0) return NO;
    given.splice(match, 1);
  }
  return YES;
}
