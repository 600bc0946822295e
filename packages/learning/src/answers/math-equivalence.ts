// Whether two formulas mean the same: they do when they agree wherever they are tried.

import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { compile, type Evaluate, variablesOf } from '@ruvo/visuals/expressions/compile';
import { type Expr, ExprError } from '@ruvo/visuals/expressions/expr';
import { latexToExpr, looksLikeLatex } from '@ruvo/visuals/expressions/latex-to-expr';
import { parse } from '@ruvo/visuals/expressions/parse';
import { isCalled, isGreek, withGreekNames } from '@ruvo/visuals/expressions/tokens';
import { nameIn, withoutName } from './named-value';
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
const CHANGE = /\bDelta ?([A-Za-z]+)/gi;

/** A tangent is one of something: "v = tg" is "v = t·g". */
const NO_TANGENT = /\btg(?= ?(?:$|[-+*/=),;]))/g;

const VECTOR = /\\(?:vec|overrightarrow) ?\{([A-Za-z]+)\}/g;
/** Keyboards have no columns: "(3; 4)". */
const COLUMN = /\\begin\{[pb]matrix\}([^&]{0,200}?)\\end\{[pb]matrix\}/g;

/** "{1; 2}", "L = {1; 2}" and "x ∈ {1; 2}". */
const SET = /^(?:[A-Za-z] ?(?:=|∈|\\in) ?)?(?:\{([^{}]*)\}|\\\{(.*)\\\})$/;

/** The text without TeX, and without the signs that many keyboards lack. */
function plain(text: string): string {
  const numbers = plainNumbers(
    withLatin(text)
      .replace(/\$|\\[()]/g, '')
      .replace(VECTOR, '$1')
      .replace(COLUMN, (_, parts: string) => `(${parts.replaceAll('\\\\', ';')})`)
      .replace(OTHER_DEGREES, '°'),
  )
    .replace(SET, '$1$2')
    .replace(/ ?: ?/g, '/')
    .replace(/\.$/, '');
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
      .replace(NO_TANGENT, 't g')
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

/** "f(x) = 2x", "f^-1(x) = 2x", "y' = 2x" and "dy/dx = 2x" only say whose value it is. */
const FUNCTION = /^(?:[A-Za-z](?:'*|\^\(?-1\)?)\([a-z]\)|[A-Za-z]'+|\(*d[A-Za-z]\)?\/\(?d[A-Za-z]\)*)$/;

function sidesOf(text: string): Sides {
  const name = nameIn(text);
  const [first = '', second, third] = text.slice(name.length).split('=');
  if (third !== undefined)
    throw new ExprError('Too many "=" signs', name.length + first.length + (second?.length ?? 0) + 1);
  if (second === undefined) return { left: null, right: first.trim() };
  const [left, right] = [(name + first).trim(), second.trim()];
  if (FUNCTION.test(left)) return { left: null, right };
  // "4 = x"
  return left && !name && isName(right) ? { left: right, right: left } : { left, right };
}

const isAnyName = (text: string) => text !== '' && nameIn(`${text}=`) === text;

/** "y" in "y = 2x": it only names what is asked for. */
const isName = (text: string | null) => text !== null && isAnyName(text) && text !== 'pi' && text !== 'e';

/** Without its index: "x" for "x₁". */
const bareName = (name: string) => name.toLowerCase().replace(/_.*|(?<!\d)\d+$/, '');

/** "x₁" is "x1", and one of the values of "x". Phones begin with small letters: "f = ma". */
function isSameName(a: string | null, b: string | null): boolean {
  if (!a || !b || !isAnyName(a) || !isAnyName(b)) return false;
  const [one, other] = [a.toLowerCase(), b.toLowerCase()];
  return one.replace('_', '') === other.replace('_', '') || bareName(a) === other || one === bareName(b);
}

/** An equation is moved to one side. */
function treeOf({ left, right }: Sides): Expr {
  if (left === null) return parse(right);
  if (left === '') throw new ExprError('Missing left side of "="', 0);
  if (right === '') throw new ExprError('Missing right side of "="', left.length + 1);
  return { kind: 'call', name: '-', args: [parse(left), parse(right)] };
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
  const [one, other] = [key, answer].map((text) => POINT_NAME.exec(text)?.[1]);
  const isOtherPoint = one && other && one !== other;
  const [wanted, given] = [key, answer].map((text) =>
    partsOf(isOtherPoint ? text : text.replace(POINT_NAME, '')),
  ) as [string[], string[]];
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
  // Who writes "5x = 20" for "x = 4" hasn't solved it.
  const isSolved = isName(wanted.left) && variables[0]?.length === 1;
  if (isSolved && given.left !== wanted.left) return NO;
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

/** "S(2|5)" and "S = (2, 5)" only say which point it is. But "A(1, 2)" isn't "B(1, 2)". */
const POINT_NAME = /^([A-Z]\w?|[a-z](?= ?=)) ?=? ?(?=\([^(),;|]*[,;|][^()]*\)$)/;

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

/** What the key calls "v_f" may be written "vf". */
function withNamesOf(key: string, answer: string): string {
  const names = new Map(
    plain(key)
      .match(/(?<![A-Za-z])[A-Za-z]+_[A-Za-z]+/g)
      ?.map((name) => [name.replace('_', ''), name]),
  );
  if (names.size === 0) return answer;
  const anyOfThem = [...names.values()].map((name) => name.replace('_', '[_ ]?')).join('|');
  return plain(answer).replace(
    new RegExp(anyOfThem, 'g'),
    (written) => ` ${names.get(written.replace(/[_ ]/, ''))} `,
  );
}

/** "l x w" is a product where nothing is called "x", and "+-" is "±" where the key has one. */
function withSignsOf(key: string, answer: string): string {
  const written = /±|\\pm/.test(key) ? answer.replace(/\+ ?[-−]/g, '±') : answer;
  return /x/i.test(key) ? written : written.replace(/(?<=[\p{L}\p{N})]) x (?=[\p{L}\p{N}(])/giu, ' * ');
}

/** The same for texts that hold several answers, in any order. */
export function mathListEquivalent(key: string, written: string, options?: MathOptions): Equivalence {
  const answer = withSignsOf(key, written);
  const outcome = sameList(key, answer, options);
  if (outcome.equivalent) return outcome;
  const named = withNamesOf(key, answer);
  const isSame =
    (named !== answer && sameList(key, named, options).equivalent) ||
    (/\p{N}/u.test(answer) && sameList(withIndices(key), withIndices(named), options).equivalent);
  return isSame ? YES : outcome;
}

/** A comma may part answers, thousands, or a whole number from the rest: "3,142". But "(2,5)" is a point. */
function commasOf(text: string): Set<string> {
  const isPoint = pointOf(text).length > 0;
  return new Set(isPoint ? [text] : [text, withoutThousands(text), text.replace(/(?<=\d),(?=\d)/g, '.')]);
}

function sameList(key: string, answer: string, options?: MathOptions): Equivalence {
  const keys = [...commasOf(plain(key))].map(splitList);
  const outcomes = [...commasOf(plain(answer))].flatMap((given) =>
    keys.map((items) => sameItems(items, splitList(given), options)),
  );
  return outcomes.find(({ equivalent }) => equivalent) ?? outcomes[0] ?? NO;
}

/** "y = 2, x = 3" as the point "(3; 2)". Solutions of one equation have one name, and are none. */
function namedPoint(items: readonly string[]): string | null {
  const names = items.map((item) => bareName(nameIn(item).trim()));
  if (names.includes('') || new Set(names).size < Math.max(2, names.length)) return null;
  const axisOf = (item: string) => 'xyz'.indexOf(nameIn(item).trim().toLowerCase());
  const values = [...items].sort((a, b) => axisOf(a) - axisOf(b)).map(withoutName);
  return `(${values.join('; ')})`;
}

function sameItems(wanted: readonly string[], given: readonly string[], options?: MathOptions): Equivalence {
  const [first = ''] = given;
  const wantedPoint = namedPoint(wanted);
  if (wantedPoint && !given.some(nameIn)) {
    return mathEquivalent(wantedPoint, given.length > 1 ? `(${given.join('; ')})` : first, options);
  }
  if (wanted.length <= 1 && (given.length <= 1 || namedPoint(given))) {
    return mathEquivalent(wanted[0] ?? '', namedPoint(given) ?? first, options);
  }
  if (wanted.length !== given.length) return NO;
  const left = [...given];
  for (const item of wanted) {
    const match = left.findIndex((answer) => mathEquivalent(item, answer, options).equivalent);
    if (match < 0) return NO;
    left.splice(match, 1);
  }
  return YES;
}
