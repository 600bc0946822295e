import { type DiffLine, diffLines } from '@ruvo/client/transcript/file-changes';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { recordOf, textOf } from '@ruvo/protocol/values/json-record';

const LINES_MAX = 400;
const LINE_MAX = 500;

export interface ShownDiff {
  lines: DiffLine[];
  binary: boolean;
  /** There is more than is shown. */
  isCut: boolean;
}

/** As much of the server's answer as a screen can take. */
export function shownDiff(answer: unknown): ShownDiff {
  const { diff, binary, truncated } = recordOf(answer);
  const lines = textOf(diff) ? diffLines(textOf(diff)) : [];
  return {
    lines: lines
      .slice(0, LINES_MAX)
      .map(({ kind, text }) => ({ kind, text: clipText(text, LINE_MAX, LINE_MAX) })),
    binary: binary === true,
    isCut: truncated === true || lines.length > LINES_MAX,
  };
}
