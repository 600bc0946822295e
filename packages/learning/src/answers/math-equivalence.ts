// Whether two formulas mean the same: they do when they agree wherever they are tried.

import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { compile, type Evaluate, variablesOf } from '@ruvo/visuals/expressions/compile';
import { type Expr, ExprError } from '@ruvo/visuals/expressions/expr';
import { latexToExpr, looksLikeLatex } from '@ruvo/visuals/expressions/latex-to-expr';
import { parse } from '@ruvo/visuals/expressions/parse';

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

/** The text without TeX. */
const plain = (text: string) => (looksLikeLatex(text) ? latexToExpr(text) : text).trim();

interface Sides {
  /** Null for what is no equation. */
  left: string | null;
  right: string;
}

function sidesOf(text: string): Sides {
  const [first = '', second, third] = text.split('=');
  if (third !== undefined)
    throw new ExprError('Too many "=" signs', first.length + (second?.length ?? 0) + 1);
  return second === undefined
    ? { left: null, right: first.trim() }
    : { left: first.trim(), right: second.trim() };
}

/** "y" in "y = 2x": it only names what is asked for. */
const isName = (text: string | null) =>
  text !== null && /^[A-Za-z]\w*$/.test(text) && text !== 'pi' && text !== 'e';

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
  const trees = [reading('key', () => treeOf(wanted)), reading('answer', () => treeOf(given))] as const;
  const isEquation = wanted.left !== null;
  if (isEquation !== (given.left !== null)) return NO;
  const names = [...new Set(trees.flatMap(variablesOf))];
  return agree(compile(trees[0]), compile(trees[1]), { ...options, names, isEquation });
}

interface Trial extends MathOptions {
  names: readonly string[];
  isEquation: boolean;
}

function agree(key: Evaluate, answer: Evaluate, trial: Trial): Equivalence {
  const { names, isEquation, points = 12, seed = 24_301, tolerance = 1e-6 } = trial;
  const random = seededRandom(seed);
  /** Of an equation: how many times the other it is. */
  let ratio: number | null = null;
  let agreed = 0;
  for (let attempt = 0; attempt < 8 * points && agreed < points; attempt++) {
    const isOdd = attempt % 2 === 1;
    const valueAt = (chance: number) => (isOdd ? 0.1 + 2.9 * chance : -3 + 6 * chance);
    const values = Object.fromEntries(names.map((name) => [name, valueAt(random())]));
    const [k, a] = [key(values), answer(values)];
    if (!Number.isFinite(k)) {
      if (names.length === 0 && Number.isFinite(a) && isOdd) return NO;
      continue;
    }
    if (!Number.isFinite(a)) return NO;
    if (!isEquation) {
      if (Math.abs(k - a) > tolerance * Math.max(1, Math.abs(k), Math.abs(a))) return NO;
    } else if (Math.abs(k) < NEARLY_ZERO || Math.abs(a) < NEARLY_ZERO) {
      if (Math.abs(k) >= NEARLY_ZERO || Math.abs(a) >= NEARLY_ZERO) return NO;
    } else {
      ratio ??= a / k;
      if (Math.abs(a / k - ratio) > tolerance * Math.max(1, Math.abs(ratio))) return NO;
    }
    agreed += 1;
  }
  if (agreed >= Math.min(points, 4)) return YES;
  return { equivalent: false, error: "Couldn't find points where both expressions are defined." };
}

/** "x = 2 or x = -2" as its two solutions. */
export function splitList(text: string): string[] {
  const items = [''];
  let depth = 0;
  for (let place = 0; place < text.length; place++) {
    const sign = text.charAt(place);
    if ('([{'.includes(sign)) depth += 1;
    if (')]}'.includes(sign)) depth -= 1;
    const or = depth === 0 ? /^\s+or\s+/i.exec(text.slice(place, place + 40))?.[0] : undefined;
    if (or) place += or.length - 1;
    if (or || (depth === 0 && (sign === ',' || sign === ';'))) items.push('');
    else items.push(`${items.pop()}${sign}`);
  }
  return items.map((item) => item.trim()).filter(Boolean);
}

/** The same for texts that hold several answers, in any order. */
export function mathListEquivalent(key: string, answer: string, options?: MathOptions): Equivalence {
  let wanted: string[];
  let given: string[];
  try {
    wanted = reading('key', () => splitList(plain(key)));
    given = reading('answer', () => splitList(plain(answer)));
  } catch (error) {
    if (error instanceof Unreadable) return { equivalent: false, error: error.message };
    throw error;
  }
  if (wanted.length <= 1 && given.length <= 1) return mathEquivalent(key, answer, options);
  // Perhaps its commas belong to numbers, as in "x = 1,5".
  if (wanted.length !== given.length) given = splitList(plain(answer).replace(/(?<=\d),(?=\d)/g, '.'));
  if (wanted.length !== given.length) return NO;
  for (const item of wanted) {
    const match = given.findIndex((other) => mathEquivalent(item, other, options).equivalent);
    if (match < 0) return NO;
    given.splice(match, 1);
  }
  return YES;
}
