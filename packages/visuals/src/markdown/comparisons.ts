// Who writes "- > 30: obese" quotes nobody: there ">" says "more than".

const NUMBER = /=?[ \t]?(?:\*\*)?[-+−]?\p{Sc}?\d+(?:[.,]\d+)*/u.source;
const UNIT = /(?:[ \t]?[^\s\d:*.,()]{1,8})?(?:\*\*)?/.source;

const COMPARISON = new RegExp(`^>${NUMBER}(?!\\d|[.)]\\s)`, 'u');
const EMPTY_LINE = /\n>[ \t]*(?=\n>|\n?$)/.source;
/** Lines that each say what holds for more than a number: "> 39 °C: 200 mg". */
const COMPARISONS = new RegExp(
  `^(?:>${NUMBER}${UNIT}:(?!\\d).*(?:${EMPTY_LINE})*(?:\\n|$))+(?![ \\t]*>)`,
  'u',
);

/** A last line that may become one of them. */
export const HALF_COMPARISON = new RegExp(`(?:^|\\n)[ \\t>]*>${NUMBER}${UNIT}[ \\t]?\\*?:?$`, 'u');

export const isComparison = (text: string) => COMPARISON.test(text);

/** The comparisons with which the text begins, unless they are part of a quote, and how they read. */
export function comparisonsIn(text: string): { raw: string; words: string } | undefined {
  const [raw] = COMPARISONS.exec(text) ?? [];
  return raw ? { raw, words: raw.trimEnd().replace(new RegExp(EMPTY_LINE, 'g'), '') } : undefined;
}
