const RUN_OR_BLANK_LINE = /`+|\n[ \t]*\n/g;

/**
 * Where the code spans of a text end, by where they begin. One ends at the next run of as many backticks, and never
 * reaches beyond its paragraph. `growing` says that more text will come, which may end the last one.
 */
export function codeSpans(text: string, growing = false): ReadonlyMap<number, number> {
  const spans = new Map<number, number>();
  if (!text.includes('`')) return spans;
  const closers = new Map<number, number>();
  let mayEnd = growing;
  for (const { 0: run, index } of [...text.matchAll(RUN_OR_BLANK_LINE)].reverse()) {
    if (!run.startsWith('`')) {
      closers.clear();
      mayEnd = false;
      continue;
    }
    const end = closers.get(run.length) ?? (mayEnd ? text.length : undefined);
    if (end) spans.set(index, end);
    closers.set(run.length, index + run.length);
  }
  return spans;
}

const ESCAPED_OR_RUN = /\\[$`\\]|`+/g;

/**
 * The text, at its length, without signs that end no formula: escaped ones, and those in code. Code stands for line ends,
 * since no formula in a line holds any.
 */
export function withoutCode(text: string, spans: ReadonlyMap<number, number>): string {
  let from = 0;
  let rest = '';
  ESCAPED_OR_RUN.lastIndex = 0;
  for (let match = ESCAPED_OR_RUN.exec(text); match; match = ESCAPED_OR_RUN.exec(text)) {
    const { 0: mark, index } = match;
    const isEscaped = mark.startsWith('\\');
    const end = isEscaped ? index + 2 : spans.get(index);
    if (!end) continue;
    rest += text.slice(from, index) + (isEscaped ? '  ' : '\n'.repeat(end - index));
    ESCAPED_OR_RUN.lastIndex = from = end;
  }
  return rest + text.slice(from);
}
