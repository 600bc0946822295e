const RUN_OR_BLANK_LINE = /`+|\n[ \t]*\n/g;

/**
 * Where the code spans of a text end, by where they begin. One ends at the next run of as many backticks, and never
 * reaches beyond its paragraph.
 */
export function codeSpans(text: string): ReadonlyMap<number, number> {
  const spans = new Map<number, number>();
  if (!text.includes('`')) return spans;
  const closers = new Map<number, number>();
  for (const { 0: run, index } of [...text.matchAll(RUN_OR_BLANK_LINE)].reverse()) {
    if (!run.startsWith('`')) {
      closers.clear();
      continue;
    }
    const end = closers.get(run.length);
    if (end) spans.set(index, end);
    closers.set(run.length, index + run.length);
  }
  return spans;
}
