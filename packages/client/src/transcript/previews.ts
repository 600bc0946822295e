// Short plain texts for one line on a screen.

import { cutText } from '@ruvo/protocol/values/cut-text';
import { oneLine } from '@ruvo/protocol/values/one-line';

/** No screen shows more of a line than this. */
const LINE_LENGTH = 1000;

/** "[text](address)", or a picture; the address may hold one level of brackets. */
const LINK = /!?\[([^[\]]*)\]\((?:[^()]|\([^()]*\))*\)/g;
/** What begins a heading, a quotation or a list item. */
const BLOCK_MARK = /^\s{0,3}(?:#{1,6}\s+|>\s?|[-*+]\s+|\d+[.)]\s+)/;
/** Code between one or more backticks, and as many behind it. */
const CODE = /(`+)(.*?[^`])\1(?!`)/g;
/**
 * Words between equal marks. White space or punctuation must stand around them: the stars in "2*3*4" are no marks.
 */
const EMPHASIS = /(?<=^|[\s([{"'‘“])(\*{1,3}|_{1,3}|~~)(?=\S)(.*?\S)\1(?=$|[\s,;:!?)\]}"'’”]|\.(?:\s|$))/g;
/** Stands in for each piece of code while emphasis is removed, because a star in code means a star. */
const CODE_MARK = '\uE000';

/** Markdown as plain text on one line. */
export function plainInline(markdown: string): string {
  const codes: string[] = [];
  const line = cutText(markdown, LINE_LENGTH).replaceAll(CODE_MARK, '');
  // A picture may stand in a link.
  const linked = untilStable(line, (text) => text.replace(LINK, '$1'));
  const unmarked = untilStable(linked, (text) => text.replace(BLOCK_MARK, ''));
  const coded = unmarked.replace(CODE, (_span, _ticks, code: string) => {
    codes.push(code);
    return CODE_MARK;
  });
  return oneLine(untilStable(coded, withoutEmphasis).replaceAll(CODE_MARK, () => codes.shift() ?? ''));
}

/** Names such as __init__ keep their marks. */
const withoutEmphasis = (text: string) =>
  text.replace(EMPHASIS, (marked: string, mark: string, content: string) =>
    mark.startsWith('__') && /^\w+$/.test(content) ? marked : content,
  );

function untilStable(text: string, step: (text: string) => string): string {
  const next = step(text);
  return next === text ? text : untilStable(next, step);
}

/** The first line of the model's reasoning that says something. */
export function thoughtPreview(thinking: string, max = 70): string {
  // The first line that is neither blank nor the fence of a code block.
  const line = /^(?![^\S\n]*(?:```|~~~))[^\S\n]*\S[^\n]*/m.exec(thinking)?.[0] ?? '';
  const text = plainInline(line);
  if (text.length <= max) return text;
  const cut = cutText(text, max - 1);
  const words = cut.replace(/\s+\S*$/, '');
  return `${(words.length > max / 2 ? words : cut).trimEnd()}…`;
}

export function formatDuration(ms: number | null | undefined): string {
  if (ms == null || !Number.isFinite(ms) || ms < 0) return '';
  if (ms < 1000) return `${Math.max(1, Math.round(ms / 100)) / 10}s`;
  const seconds = Math.round(ms / 1000);
  if (seconds < 60) return `${seconds}s`;
  return `${Math.floor(seconds / 60)}m ${String(seconds % 60).padStart(2, '0')}s`;
}
