// Finds fenced code blocks in a text.

import { CHART_LANG } from '@ruvo/protocol/charts/chart-spec';
import { GRAPH_LANG } from '@ruvo/protocol/learning/graph-spec';

export interface Fence {
  /** The word after the opening fence, in lower case; may be empty. */
  lang: string;
  body: string;
  /** Where the opening line begins. */
  start: number;
  /** Behind the closing line, or the end of the text. */
  end: number;
  /** A closing line was found. */
  complete: boolean;
}

const OPENING = /^ {0,3}(`{3,}|~{3,})[ \t]*([^\s`]*)/;

/** Whether a line closes the block that this run of backticks or tildes opened. */
function closes(line: string, run: string): boolean {
  const text = line.trim();
  return text.length >= run.length && text === run[0]!.repeat(text.length);
}

export function findFences(text: string): Fence[] {
  const fences: Fence[] = [];
  let open: { run: string; lang: string; start: number; bodyStart: number } | null = null;
  let start = 0;
  for (const line of text.split('\n')) {
    const end = Math.min(start + line.length + 1, text.length);
    if (open && closes(line, open.run)) {
      const body = text.slice(open.bodyStart, Math.max(open.bodyStart, start - 1));
      fences.push({ lang: open.lang, body, start: open.start, end, complete: true });
      open = null;
    } else if (!open) {
      const [, run, lang] = OPENING.exec(line) ?? [];
      if (run) open = { run, lang: lang!.toLowerCase(), start, bodyStart: end };
    }
    start = end;
  }
  if (open) {
    const { lang, start: begin, bodyStart } = open;
    fences.push({ lang, body: text.slice(bodyStart), start: begin, end: text.length, complete: false });
  }
  return fences;
}

/** The blocks that are drawn as a graph or a chart. */
export const findVisualBlocks = (text: string) =>
  findFences(text).filter(({ lang }) => lang === GRAPH_LANG || lang === CHART_LANG);

export { findVisualBlocks as findGraphBlocks };
