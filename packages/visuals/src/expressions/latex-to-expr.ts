// Rewrites a TeX formula in the plain notation that `parse` reads.

import { FUNCTIONS } from './functions';

export const looksLikeLatex = (text: string) => /\\[a-zA-Z,;:! %]|[_^]\{/.test(text);

const SIGNS: ReadonlyMap<string, string> = new Map([
  ['cdot', '*'],
  ['times', '*'],
  ['ast', '*'],
  ['div', '/'],
  ['infty', ' infinity '],
  ['lvert', '|'],
  ['rvert', '|'],
  ['vert', '|'],
  ['mid', '|'],
  ['circ', '°'],
  ['degree', '°'],
  ['varepsilon', ' epsilon '],
  ['varphi', ' phi '],
  ['vartheta', ' theta '],
  ['bmod', '%'],
  ['pm', '±'],
  ['cup', '∪'],
  ['le', '≤'],
  ['leq', '≤'],
  ['ge', '≥'],
  ['geq', '≥'],
  ['ne', '≠'],
  ['neq', '≠'],
  ['lt', '<'],
  ['gt', '>'],
]);

/** Commands that say only how something looks. */
const LOOKS = new Set(
  'left right big Big bigg Bigg bigl bigr Bigl Bigr displaystyle textstyle limits nolimits quad qquad'.split(
    ' ',
  ),
);

/** Commands whose argument counts as it is. */
const FONTS = new Set('text textrm mathrm mathit mathbf operatorname boldsymbol mathsf'.split(' '));

/** Deeper formulas are refused by `parse`; until then they must not overflow the stack. */
const DEEPEST = 200;

export const latexToExpr = (tex: string): string => new Rewriter(tex).all(0).replace(/\s+/g, ' ').trim();

class Rewriter {
  private at = 0;

  constructor(private readonly tex: string) {}

  /** Rewrites up to the end, or up to the "}" or "]" that closes what was opened before. */
  all(depth: number, closing = ''): string {
    let result = '';
    while (this.at < this.tex.length) {
      const char = this.tex[this.at++]!;
      if (char === closing) return result;
      if (char === '\\') result += this.command(depth);
      else if (char === '{') result += `(${this.nested(depth, '}')})`;
      else if (char === '^') result += this.power(depth);
      else if (char === '_') result += this.index(depth);
      else if (char !== '&' && char !== '$' && char !== '}') result += char;
    }
    return result;
  }

  private nested(depth: number, closing: string): string {
    // Brackets that are never closed let `parse` say what is wrong.
    return depth < DEEPEST ? this.all(depth + 1, closing) : '((';
  }

  private argument(depth: number): string {
    while (this.tex[this.at] === ' ') this.at++;
    const char = this.tex[this.at++] ?? '';
    if (char === '{') return this.nested(depth, '}');
    if (char !== '\\') return char;
    return depth < DEEPEST ? this.command(depth + 1) : '((';
  }

  /** "90^\circ" are degrees. */
  private power(depth: number): string {
    const power = this.argument(depth);
    return power === '°' ? power : `^(${power})`;
  }

  /** "x_{12}" is a name; the base of a logarithm is a value. */
  private index(depth: number): string {
    const isBase = /\\log\s*_$/.test(this.tex.slice(Math.max(0, this.at - 20), this.at));
    const index = this.argument(depth);
    return isBase ? `_(${index})` : `_${index.replace(/\W/g, '')} `;
  }

  private command(depth: number): string {
    const name = /^[a-zA-Z]+/.exec(this.tex.slice(this.at, this.at + 40))?.[0] ?? this.tex[this.at] ?? '';
    this.at += name.length;
    if (name === 'frac' || name === 'dfrac' || name === 'tfrac' || name === 'cfrac') {
      const above = this.argument(depth);
      return `((${above})/(${this.argument(depth)}))`;
    }
    if (name === 'binom') {
      const all = this.argument(depth);
      return `binom(${all},${this.argument(depth)})`;
    }
    if (name === 'sqrt') return this.root(depth);
    if (FONTS.has(name)) return ` ${this.argument(depth)} `;
    if (LOOKS.has(name)) {
      if (this.tex[this.at] === '.') this.at++;
      return ' ';
    }
    if (/^[,;:! ]$/.test(name)) return ' ';
    if (name === '{') return '(';
    if (name === '}') return ')';
    if (name === '%') return '%';
    // "\log_2" keeps its base.
    if (FUNCTIONS.has(name))
      return ` ${name}${/^\s*_/.test(this.tex.slice(this.at, this.at + 9)) ? '' : ' '}`;
    return SIGNS.get(name) ?? ` ${name} `;
  }

  private root(depth: number): string {
    if (this.tex[this.at] !== '[') return `sqrt(${this.argument(depth)})`;
    this.at++;
    const index = this.nested(depth, ']');
    return `root(${this.argument(depth)},${index})`;
  }
}
