// Who writes "- > 30: obese" quotes nobody: there ">" says "more than".

const NUMBER = /=?[ \t]?(?:\*\*)?[-+−]?\p{Sc}?\d+(?:[.,]\d+)*/u.source;
const UNIT = /(?:[ \t]?[^\s\d:*.,()]{1,8})?(?:\*\*)?/.source;

const COMPARISON = new RegExp(`^>${NUMBER}(?!\\d|[.)]\\s)`, 'u');
/** Lines that each say what holds for more than a number: "> 39 °C: 200 mg". */
const COMPARISONS = new RegExp(`^(?:>${NUMBER}${UNIT}:(?!\\d).*(?:\\n|$))+(?![ \\t]*>)`, 'u');

/** A last line that may become one of them. */
export const HALF_COMPARISON = new RegExp(`(?:^|\\n)>${NUMBER}${UNIT}$`, 'u');

export const isComparison = (text: string) => COMPARISON.test(text);

/** The comparisons with which the text begins, unless they are part of a quote. */
export const comparisonsIn = (text: string): string | undefined => COMPARISONS.exec(text)?.[0];
