/** What may follow a price level, such as ")", and begins no formula. */
const SEPARATOR = /\s*(?:[$),;:/–—·•]|[ \t]\|\s)/y;
const BOLD = /(?:^|\s)\*\*\S/;
const ITEM = /([ \t]*)(?:[-*+]|\d{1,9}[.)])[ \t]/y;
const NEXT_ITEMS = /\n([ \t]*)(?:[-*+]|\d{1,9}[.)])[ \t]/g;

/**
 * Tells the "$$" with which guides say what a restaurant costs from one that opens a formula: formulas hold no bold words,
 * and end in the list item where they began. `line` is where its line begins, `start` and `close` are the ends of what would
 * be the formula.
 */
export function isPriceLevel(text: string, line: number, start: number, close: number): boolean {
  SEPARATOR.lastIndex = start;
  if (SEPARATOR.test(text) || text[close + 2] === '$') return true;
  if (close === Number.POSITIVE_INFINITY) return false;
  const between = text.slice(start, close);
  if (BOLD.test(between)) return true;
  ITEM.lastIndex = line;
  const margin = ITEM.exec(text)?.[1];
  return (
    margin !== undefined &&
    [...between.matchAll(NEXT_ITEMS)].some(([, next = '']) => next.length <= margin.length)
  );
}
