import { ENVIRONMENT, equationStart, HALF_ENVIRONMENT } from './bare-environment';
import { codeSpans, withoutCode } from './code-spans';
import { marginAt } from './fenced-code';
import { isPriceLevel } from './is-price-level';
import { searcher } from './searcher';

interface Replacements {
  /** For a formula in a line of text, which is also given as it was written. */
  formula: (tex: string, written: string) => string;
  /** For a reference to a footnote. */
  reference: (id: string) => string;
  /**
   * For a formula of its own, with the margin of its lines. It may be the first thing in a list item. Left out, such formulas
   * stay in their line.
   */
  display?: (tex: string, margin: string, startsItem: boolean) => string;
  /** Hears of a formula of its own that has no end, and what would end it. */
  onOpen?: (closer: string) => void;
  /** More text will come: a formula at the end that isn't finished is left out. */
  growing?: boolean;
}

/** The words of a link. A formula of its own doesn't fit between them: these are brackets. */
const LABEL = /\[(?:[^[\]\\\n]|\\.)*\]\(/.source;
const MARK = new RegExp(`\\n|${ENVIRONMENT}|\\\\[^]|\`+|\\$+|\\[\\^([^[\\]\\s]+)\\]|${LABEL}`, 'g');

const CLOSERS = new Map([
  ['$$', '$$'],
  ['\\[', '\\]'],
  ['\\(', '\\)'],
  ['$', '$'],
]);

/** Replaces the formulas of a text and its references to footnotes, except in code spans. */
export function replaceMarks(text: string, replacements: Replacements): string {
  const { formula, reference, display, onOpen, growing } = replacements;
  const spans = codeSpans(text, growing);
  const next = searcher(withoutCode(text, spans));
  // After "from $5–$" a word is to come.
  const asItGoesOn = growing ? `${text}a` : text;
  let line = 0;
  let labelEnd = 0;
  let done = 0;
  let replaced = '';
  const replace = (from: number, to: number, replacement: string) => {
    replaced += text.slice(done, from) + replacement;
    done = to;
    MARK.lastIndex = to;
  };

  MARK.lastIndex = 0;
  for (let match = MARK.exec(text); match; match = MARK.exec(text)) {
    const { 0: mark, 1: environment, 2: id, index: open } = match;
    const start = MARK.lastIndex;
    const closer = environment ? `\\end{${environment}}` : CLOSERS.get(mark);
    if (mark === '\n') line = start;
    else if (mark.endsWith('](')) {
      labelEnd = start;
      MARK.lastIndex = open + 1;
    } else if (mark === '\\[' && open < labelEnd) continue;
    else if (mark.startsWith('`')) {
      const end = spans.get(open) ?? start;
      MARK.lastIndex = end;
      if (end === start || text[open - 1] !== '$' || !opensFormula(text, open - 1)) continue;
      // Dollar signs right beside code make a formula of it.
      const tex = text.slice(start, end - mark.length);
      if (text[end] === '$') replace(open - 1, end + 1, formula(tex, text.slice(open - 1, end + 1)));
      else if (growing && end === text.length) return replaced + text.slice(done, open - 1);
    } else if (id) replace(open, start, reference(id));
    else if (closer) {
      const close = next(closer, start + 1);
      const lineEnd = next('\n', start);
      const goesOverLines = lineEnd < close && BEGIN.test(text.slice(start, start + 9));
      const isOwn = environment || mark === '$$' || mark === '\\[' || goesOverLines;
      const margin = isOwn && display ? marginAt(text, line) : '';
      if (mark === '$$' && isPriceLevel(text, line, start, close)) continue;
      if (close === Number.POSITIVE_INFINITY) {
        if (isOwn) onOpen?.(closer);
        const goesOn = isOwn || (lineEnd === close && (mark !== '$' || mayBeFormula(text, open)));
        if (growing && goesOn) return replaced + text.slice(done, open);
        continue;
      }
      const end = close + closer.length;
      const lineStart = line + margin.length;
      const isBlock = isOwn && display && text[lineStart] !== '|';
      const from = environment && isBlock ? equationStart(text, Math.max(done, lineStart), open) : open;
      const tex = environment ? text.slice(from, end) : text.slice(start, close);
      if (isBlock) {
        const startsItem = from - line === margin.length && !text.startsWith(margin, line);
        replace(from, end, display(tex, margin, startsItem));
      } else if (close < lineEnd && (mark !== '$' || isFormula(asItGoesOn, open, close))) {
        // After "from $5 a day, or A$" comes a number.
        if (growing && mark === '$' && end === text.length && !mayBeFormula(text, open)) continue;
        replace(from, end, formula(tex, text.slice(from, end)));
      }
    }
  }
  const rest = text.slice(done);
  return replaced + (growing ? rest.replace(HALF_ENVIRONMENT, '') : rest);
}

const BEGIN = /^\s*\\begin/;

/** Between the signs of "Price ($), total ($)" the first bracket closes, and the last one opens. */
const BETWEEN_BRACKETS = /^[^()（）]*[)）].*[(（][^()（）]*$/s;
/** "[$]" names a currency. */
const ALONE = /[([（]\$[)\]）]/;
/** Nothing ends so: the second sign of "**$AAPL** and **$MSFT**" and of "$HOME/$USER" begins a word. */
const BEGINS_WORD = /(?:(?<![\^_])[^\p{L}\p{N}\p{Sc})\]}|!'%°]|\s')\$[A-Za-z{]/u;

/** The closing sign of "from $80 a night (all prices in US$)" is a currency's. Only formulas hold "AB \perp CA". */
const ENDS_IN_CURRENCY = /^[^\\^]*(?:(?<![\w$]|= ?)US|(?:\(|[a-z]{2} )(?:AU|CA|HK|NZ|SG))$/;

/** Tells a formula between two dollar signs from two prices. */
const isFormula = (text: string, open: number, close: number) =>
  opensFormula(text, open) &&
  !/[\s\\]/.test(text.charAt(close - 1)) &&
  !/[\d$]/.test(text.charAt(close + 1)) &&
  !BEGINS_WORD.test(text.slice(close - 2, close + 2)) &&
  !ENDS_IN_CURRENCY.test(text.slice(open, close)) &&
  !BETWEEN_BRACKETS.test(text.slice(open + 1, close));

const opensFormula = (text: string, open: number) =>
  !/[\w$\\]/.test(text.charAt(open - 1)) &&
  !/[\s,;/]/.test(text.charAt(open + 1)) &&
  !ALONE.test(text.slice(Math.max(0, open - 1), open + 2));

/** Whether what follows a dollar sign, with no other after it, looks more like half a formula than like a price. */
const mayBeFormula = (text: string, open: number) =>
  opensFormula(text, open) &&
  /^(?:\S*\s?|\S+\s[-−+=<>\\].{0,20}|[a-z]\s.{0,9}|.*(?:\\[a-z]|\^).*)$/i.test(text.slice(open + 1));
