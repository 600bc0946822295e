// Reads a formula as people write it: "2x sin x", "(x+1)(x-1)", "|x|/3", "sin^2 x".

import { type Expr, ExprError } from './expr';
import { CONSTANTS, FUNCTIONS, inverseOf } from './functions';
import { type Token, tokensOf } from './tokens';

/**
 * Counted in characters before any token is cut, so a huge text costs no further work.
 */
const LONGEST = 2000;
/** Brackets in brackets, minus signs and powers in a row. */
const DEEPEST = 60;

const call = (name: string, ...args: Expr[]): Expr => ({ kind: 'call', name, args });
const number = (value: number): Expr => ({ kind: 'number', value });

/**
 * Reads a formula, or throws an ExprError. `names` are the variables that it may use: letters written together are a
 * product unless they are one of them, and a variable "e" is not the number.
 */
export function parse(formula: string, names: Iterable<string> = []): Expr {
  if (formula.length > LONGEST) throw new ExprError('This formula is too long.', LONGEST);
  const variables = new Set(names);
  // Both need the names: the tokens keep a listed name in one piece, and the reader then prefers
  // it to a constant or function.
  const reader = new Reader(tokensOf(formula, variables), variables);
  const tree = reader.sum();
  // `sum` just stops at a token that it can't use. Without this check "x)" would pass as "x".
  reader.expectEnd();
  return tree;
}

/**
 * Reads by recursive descent, from the loosest binding to the tightest: sum, product, signed,
 * power, suffixed, value. Each step starts at `place` and leaves it behind what it has read. After
 * an error `depth` and `bars` are not restored, so a reader serves one formula only.
 */
class Reader {
  private place = 0;
  private depth = 0;
  /** How many "|" wait for their second one. */
  private bars = 0;

  constructor(
    private readonly tokens: Token[],
    private readonly variables: ReadonlySet<string>,
  ) {}

  /**
   * Always defined, since the last token is "end" and no method steps past it.
   */
  private get next(): Token {
    return this.tokens[this.place]!;
  }

  /**
   * Moves on only if the next token is one of these signs; otherwise nothing changes, so callers
   * can try one after another.
   */
  private take(...texts: string[]): string | undefined {
    const { kind, text } = this.next;
    if (kind !== 'sign' || !texts.includes(text)) return undefined;
    this.place++;
    return text;
  }

  private fail(): never {
    const { kind, text, at } = this.next;
    throw new ExprError(
      kind === 'end' ? 'Something is missing at the end.' : `“${text}” doesn’t fit here.`,
      at,
    );
  }

  /**
   * `from` is the place of the opening sign, so the error points there and not to the end of the
   * text.
   */
  private close(sign: string, from: number) {
    if (!this.take(sign)) throw new ExprError(`The “${sign === ')' ? '(' : sign}” is never closed.`, from);
  }

  /**
   * Bounds the recursion: of 500 opening brackets the 61st throws an ExprError, long before the
   * stack could overflow.
   */
  private deeper<T>(read: () => T): T {
    if (++this.depth > DEEPEST) throw new ExprError('This formula is too deeply nested.', this.next.at);
    const result = read();
    this.depth--;
    return result;
  }

  expectEnd() {
    if (this.next.kind !== 'end') this.fail();
  }

  sum(): Expr {
    let left = this.product();
    // Grouped from the left: "8 - 3 - 2" is (8 - 3) - 2 = 3, not 7.
    for (let sign = this.take('+', '-'); sign; sign = this.take('+', '-')) {
      left = call(sign, left, this.product());
    }
    return left;
  }

  private product(): Expr {
    let left = this.signed();
    // A product without a sign ranks with "*" and "/", from left to right: "1/2x" is (1/2) · x.
    for (;;) {
      const sign = this.take('*', '/');
      if (sign) left = call(sign, left, this.signed());
      else if (this.beginsFactor()) left = call('*', left, this.power());
      else return left;
    }
  }

  /** Whether another factor follows without a sign between. */
  private beginsFactor(): boolean {
    const { kind, text } = this.next;
    // While a "|" is open, the next one after a value closes it, so it can't begin a factor.
    return kind === 'number' || kind === 'word' || text === '(' || (text === '|' && this.bars === 0);
  }

  private signed(): Expr {
    // The minus takes the whole power after it: "-x^2" is -(x^2).
    if (this.take('-')) return this.deeper(() => call('negative', this.signed()));
    if (this.take('+')) return this.deeper(() => this.signed());
    return this.power();
  }

  private power(): Expr {
    return this.raised(this.suffixed());
  }

  private raised(base: Expr): Expr {
    if (!this.take('^')) return base;
    // The exponent is read by `signed`, which reads powers itself. So "2^-x" works, and "2^3^2"
    // groups from the right: 2^9 = 512.
    return powerOf(
      base,
      this.deeper(() => this.signed()),
    );
  }

  private suffixed(): Expr {
    let value = this.value();
    // Suffixes bind tighter than "^" and may repeat: "2^3!" is 2^6 = 64, and "50%" is 50 · 0.01.
    for (let sign = this.take('!', '%', '°'); sign; sign = this.take('!', '%', '°')) {
      value = sign === '!' ? call('!', value) : call('*', value, number(sign === '%' ? 0.01 : Math.PI / 180));
    }
    return value;
  }

  private value(): Expr {
    const { kind, text, at } = this.next;
    if (kind === 'number') {
      this.place++;
      return number(Number(text));
    }
    if (kind === 'word') {
      this.place++;
      return this.named(text, at);
    }
    if (this.take('(')) return this.deeper(() => this.within(')', at));
    if (this.take('|')) return this.deeper(() => this.size(at));
    return this.fail();
  }

  private within(closing: string, from: number): Expr {
    // Brackets start a fresh count. In "|(2|x|)|" the bar after the 2 would otherwise be taken for
    // a closing one.
    const outerBars = this.bars;
    this.bars = 0;
    const value = this.sum();
    this.close(closing, from);
    this.bars = outerBars;
    return value;
  }

  private size(from: number): Expr {
    this.bars++;
    const value = this.sum();
    this.close('|', from);
    this.bars--;
    return call('abs', value);
  }

  private named(name: string, at: number): Expr {
    // The order decides: variables first, then constants, then functions. A word that is none of
    // these becomes a variable, which `readFormula` refuses later.
    if (this.variables.has(name)) return { kind: 'variable', name };
    const constant = CONSTANTS.get(name);
    if (constant !== undefined) return number(constant);
    const base = /^log_(\d*)$/.exec(name);
    if (base) {
      // The base stands before the argument in the text, so it must be read first, though `call`
      // takes it last. "log_2" is one word; for "log_(2)" the base is the value that follows.
      const by = base[1] ? number(Number(base[1])) : this.value();
      return call('log', this.argument('log'), by);
    }
    return FUNCTIONS.has(name) ? this.called(name, at) : { kind: 'variable', name };
  }

  private called(name: string, at: number): Expr {
    // "sin^2 x" is the square of "sin x", and "sin^-1 x" its inverse.
    if (this.take('^')) {
      const exponent = this.deeper(() => this.signed());
      const inverse = inverseOf(name);
      const isInverse =
        exponent.kind === 'call' && exponent.name === 'negative' && isNumber(exponent.args[0], 1);
      // Only functions with a listed inverse are turned around: "ln^-1 x" stays the power, 1 / ln
      // x.
      return isInverse && inverse
        ? call(inverse, this.argument(name))
        : powerOf(call(name, this.argument(name)), exponent);
    }
    // With brackets the call ends at ")", so in "sin(x)^2" the sine is squared, but in "sin x^2"
    // the x.
    if (!this.take('(')) return call(name, this.argument(name));
    return this.deeper(() => {
      const outerBars = this.bars;
      this.bars = 0;
      const args = [this.sum()];
      while (this.take(',', ';')) args.push(this.sum());
      this.close(')', at);
      this.bars = outerBars;
      const [least, most] = FUNCTIONS.get(name)!.takes;
      if (args.length < least || args.length > most) {
        throw new ExprError(`“${name}” takes ${least === 1 ? 'one value' : `${least} values`}.`, at);
      }
      return call(name, ...args);
    });
  }

  /** What follows a function without brackets: "sin 2x", but of "sin x cos x" only the "x". */
  private argument(name: string): Expr {
    return this.deeper(() => {
      // A function that needs two values can't be called without brackets.
      if (FUNCTIONS.get(name)!.takes[0] > 1) this.fail();
      if (this.next.text === '(') return this.value();
      let value = this.signed();
      // Another function or a bracket ends the argument: "sin 2x cos x" is sin(2x) · cos(x).
      while (this.beginsFactor() && !FUNCTIONS.has(this.next.text) && this.next.text !== '(') {
        value = call('*', value, this.power());
      }
      return value;
    });
  }
}

const isNumber = (expr: Expr | undefined, value: number) => expr?.kind === 'number' && expr.value === value;

/** "x^(1/3)" has a value for negative x, too: it is a root. */
function powerOf(base: Expr, exponent: Expr): Expr {
  // `**` gives NaN for a negative base and a fractional exponent. With an odd number below, the
  // root is taken first: "(-8)^(2/3)" is (-2)^2 = 4. "x^(1/2)" stays a plain power.
  const [above, below] = exponent.kind === 'call' && exponent.name === '/' ? exponent.args : [];
  const isOddRoot = above?.kind === 'number' && below?.kind === 'number' && below.value % 2 === 1;
  return isOddRoot && Number.isInteger(above.value)
    ? call('^', call('root', base, below), above)
    : call('^', base, exponent);
}
