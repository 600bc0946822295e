// Fenced code wherever it stands: at the start of a line, in a list item, in a quote.

/** What may stand before a block in its line: indentation, and the marks of quotes and list items. Nobody writes more. */
const CONTAINERS = /(?:[ \t>]|(?:[-*+]|\d{1,9}[.)])[ \t]){0,120}/.source;
const MARGIN = new RegExp(CONTAINERS, 'y');
const OPENING = new RegExp(`^(${CONTAINERS})(\`{3,}(?=[^\`\\n]*$)|~{3,})`, 'gm');
const OPENING_HERE = new RegExp(OPENING.source, 'my');
const CLOSING = /^([ \t>]*)(`{3,}|~{3,})[ \t]*$/gm;

/** What the next lines have to begin with to stay in the quote or list item where this one stands. */
export function marginAt(text: string, line: number): string {
  MARGIN.lastIndex = line;
  return (MARGIN.exec(text)?.[0] ?? '').replace(/[^\s>]/g, ' ');
}

/** Where the fenced code ends that a line opens; undefined when it opens none. */
export function fencedCodeEnd(text: string, line: number): number | undefined {
  OPENING_HERE.lastIndex = line;
  const opening = OPENING_HERE.exec(text);
  return opening ? closingEnd(text, opening) : undefined;
}

/** The text in turns: what stands outside of fenced code, then a block of it, and so on. */
export function splitFencedCode(text: string): string[] {
  const pieces: string[] = [];
  let from = 0;
  OPENING.lastIndex = 0;
  for (let opening = OPENING.exec(text); opening; opening = OPENING.exec(text)) {
    const end = closingEnd(text, opening);
    pieces.push(text.slice(from, opening.index), text.slice(opening.index, end));
    OPENING.lastIndex = from = end;
  }
  return [...pieces, text.slice(from)];
}

/** The closing line stands in the same quote, hardly further in, and repeats the opening characters at least as often. */
function closingEnd(text: string, { 0: all, 1: margin = '', 2: run = '', index }: RegExpExecArray): number {
  CLOSING.lastIndex = index + all.length;
  for (let closing = CLOSING.exec(text); closing; closing = CLOSING.exec(text)) {
    const [, ownMargin = '', ownRun = ''] = closing;
    const isBeside =
      ownMargin.length <= margin.length + 3 && ownMargin.includes('>') === margin.includes('>');
    if (isBeside && ownRun.startsWith(run)) return CLOSING.lastIndex;
  }
  return text.length;
}
