// Cuts a formula into numbers, words and signs.

import { halfWidth } from '@ruvo/protocol/values/half-width';
import { ExprError } from './expr';
import { CONSTANTS, FUNCTIONS } from './functions';

export interface Token {
  kind: 'number' | 'word' | 'sign' | 'end';
  text: string;
  /** Where it stands in the formula. */
  at: number;
}

const TOKEN = /\s*(?:((?:\d+\.?\d*|\.\d+)(?:[eE][+-]?\d+)?)|([a-zA-Z][a-zA-Z0-9_]*)|(\*\*|\S))/uy;

/** Signs that people type or paste, and what they mean. */
const SIGNS: ReadonlyMap<string, string> = new Map([
  ['**', '^'],
  ['×', '*'],
  ['·', '*'],
  ['⋅', '*'],
  ['∗', '*'],
  ['÷', '/'],
  ['⁄', '/'],
  ['−', '-'],
  ['–', '-'],
  ['[', '('],
  [']', ')'],
]);

/** Letters that formulas take from the Greeks, as a sign or as its name. */
const GREEK: ReadonlyMap<string, string> = new Map([
  ['α', 'alpha'],
  ['β', 'beta'],
  ['γ', 'gamma'],
  ['δ', 'delta'],
  ['Δ', 'Delta'],
  ['ε', 'epsilon'],
  ['η', 'eta'],
  ['θ', 'theta'],
  ['λ', 'lambda'],
  ['μ', 'mu'],
  ['\u00B5', 'mu'],
  ['ν', 'nu'],
  ['ρ', 'rho'],
  ['σ', 'sigma'],
  ['φ', 'phi'],
  ['Φ', 'Phi'],
  ['ω', 'omega'],
]);
const GREEK_NAMES = new Set(GREEK.values());
export const isGreek = (word: string) => GREEK_NAMES.has(word);

/** "λt" as "lambda t", and "θ1" as "theta1". */
export const withGreekNames = (formula: string) =>
  formula.replace(/([Α-ω\u00B5])([A-Za-z]?)/g, (written, sign: string, next: string) =>
    GREEK.has(sign) ? ` ${GREEK.get(sign)}${next && ' '}${next}` : written,
  );

/** Signs that stand for a word. */
const WORDS: ReadonlyMap<string, string> = new Map([
  ...GREEK,
  ['π', 'pi'],
  ['τ', 'tau'],
  ['ϑ', 'theta'],
  ['√', 'sqrt'],
  ['∛', 'cbrt'],
  ['∞', 'infinity'],
]);

const RAISED = '⁰¹²³⁴⁵⁶⁷⁸⁹';

/** `names` are variables whose names are longer than a letter. */
export function tokensOf(written: string, names: ReadonlySet<string>): Token[] {
  const formula = halfWidth(written);
  const tokens: Token[] = [];
  const end = formula.trimEnd().length;
  TOKEN.lastIndex = 0;
  while (TOKEN.lastIndex < end) {
    const [whole, number, word, sign] = TOKEN.exec(formula) as RegExpExecArray & string[];
    const at = TOKEN.lastIndex - whole!.trimStart().length;
    const called = word && !names.has(word) ? calledIn(word) : '';
    if (called) {
      tokens.push(wordAt(called, at));
      TOKEN.lastIndex = at + called.length;
    } else if (number) tokens.push({ kind: 'number', text: number, at });
    else if (word) tokens.push(...wordsIn(word, names).map(([text, offset]) => wordAt(text, at + offset)));
    else if (RAISED.includes(sign!)) raise(tokens, RAISED.indexOf(sign!), at);
    else if (WORDS.has(sign!)) tokens.push(wordAt(WORDS.get(sign!)!, at));
    else tokens.push({ kind: 'sign', text: SIGNS.get(sign!) ?? sign!, at });
  }
  tokens.push({ kind: 'end', text: '', at: end });
  return tokens;
}

const wordAt = (text: string, at: number): Token => ({ kind: 'word', text, at });

/** "x²" is "x^2", and "x¹²" is "x^12". */
function raise(tokens: Token[], digit: number, at: number) {
  const [power, exponent] = tokens.slice(-2);
  if (power?.text === '^' && exponent?.kind === 'number' && exponent.at === at - 1 && power.at < at) {
    exponent.text += digit;
    exponent.at = at;
  } else {
    if (tokens.length === 0) throw new ExprError(`“${RAISED[digit]}” needs something before it.`, at);
    tokens.push({ kind: 'sign', text: '^', at }, { kind: 'number', text: String(digit), at });
  }
}

/** "ln2" and "sin2x" call a function, and "log2" is one: "log2x" may mean either. */
function calledIn(word: string): string {
  const name = /^[a-z]+(?=\d)/.exec(word)?.[0] ?? '';
  return FUNCTIONS.has(name) && name !== 'log' ? name : '';
}

/** Whether the word calls a function, if only with its end: "xsin". */
export const isCalled = (word: string) => [...word].some((_, at) => FUNCTIONS.has(word.slice(at)));

const isNamed = (word: string) => CONSTANTS.has(word) || FUNCTIONS.has(word);

const LONGEST_NAME = Math.max(...[...CONSTANTS.keys(), ...FUNCTIONS.keys()].map(({ length }) => length));

/** The longest word that is read letter by letter. */
const MOST_FACTORS = 3;

type Part = [text: string, at: number];

/**
 * Letters written together are a product ("xy", "abc", "xsin", "pir") unless they are a name. Each word comes with its
 * place in the whole. `known` holds what the ends of the word are made of: several ways lead to each.
 */
function wordsIn(word: string, names: ReadonlySet<string>, known = new Map<string, Part[]>()): Part[] {
  const parts = known.get(word) ?? partsOf(word, names, known);
  known.set(word, parts);
  return parts;
}

function partsOf(word: string, names: ReadonlySet<string>, known: Map<string, Part[]>): Part[] {
  if (names.has(word) || isNamed(word) || isGreek(word) || !/^[a-zA-Z]+$/.test(word)) return [[word, 0]];
  for (let length = Math.min(word.length - 1, LONGEST_NAME); length > 1; length--) {
    const first = word.slice(0, length);
    // "sinxcosx"
    const after = FUNCTIONS.has(first) ? wordsIn(word.slice(length + 1), names, known) : [];
    if (after[0] && FUNCTIONS.has(after[0][0])) {
      const moved = after.map(([text, at]): Part => [text, at + length + 1]);
      return [[first, 0], [word[length]!, length], ...moved];
    }
    const last = word.slice(-length);
    const rest = word.length - length;
    if (rest <= 2 && isNamed(last)) return [...letters(word.slice(0, rest)), [last, rest]];
    if (rest === 1 && isNamed(first))
      return [
        [first, 0],
        [word.slice(length), length],
      ];
  }
  return word.length <= MOST_FACTORS || [...word].every((letter) => names.has(letter))
    ? letters(word)
    : [[word, 0]];
}

const letters = (word: string): Part[] => [...word].map((letter, index) => [letter, index]);
