// While a text arrives, its last words are often half of something: two stars of a bold word, the dash of a list to come.
// Read as they stand they would flash up and vanish, or turn the line above into a heading.

import { codeSpans } from './code-spans';
import { HALF_COMPARISON } from './comparisons';
import { HALF_SCRIPT } from './html-scripts';
import { HALF_WORD, withoutPlainStars } from './plain-stars';

/** Ends a text that will go on in the way in which it probably goes on. */
export const finishText = (text: string) =>
  closeMarks(withoutTableHead(HALVES.reduce((rest, half) => rest.replace(half, ''), text)));

/** An address with brackets of its own, before the last one has come. */
const HALF_LINK = /!?\[[^\]\n]{0,200}\]\((?:[^\s()]|\([^\s()]*\)){1,300}$/;

/** A last line that names a file, which it shows once it is whole. */
const HALF_FILE_LINE = /(?:^|\n)[ \t]*(?:M|ME|MED|MEDI|MEDIA|MEDIA:[ \t]*(?:\/[^\n]*)?)$/;

/** A last line of nothing but what begins a list, a task, a heading, a quote, a rule, or code; half a sign or tag; stars; "- 1.". */
const BARE_MARKERS =
  /(?:^|\n)[ \t>]*(?:[-*+=#>~`]+|\d+[.)]?)(?:[ \t]+(?:\[[ x]\][ \t]*[*_~`]*|>=?))?[ \t]*$|(?<=(?:[-*+]|\d[.)]) \d{1,9})[.)]$|\\$|&#?\w{0,8}$|<\/?[a-z]{0,10}$|\*{4,}$/i;

const HALVES = [HALF_LINK, HALF_FILE_LINE, HALF_SCRIPT, HALF_COMPARISON, HALF_WORD, BARE_MARKERS];

/** Rows are a table once the line under the first of them is complete. */
function withoutTableHead(text: string): string {
  const lines = text.replace(/\n$/, '').split('\n');
  const above = lines.findLastIndex((line) => !line.trimStart().startsWith('|')) + 1;
  const [, ...others] = lines.slice(above);
  const isHead = above < lines.length && others.length < 2 && others.every((line) => /^[\s|:-]*$/.test(line));
  return isHead ? lines.slice(0, above).join('\n') : text;
}

const MARK = /\\[\s\S]|`+|\*{1,3}|__|~~?|_/g;
const LETTER = /[\p{L}\p{N}]/u;
/** Right after a letter nothing begins so: "snake_case", "optional*.", "height*(1 + x)". */
const NO_OPENER = /^(?:_|\*+[.,;:!?)@]|\*(?!\*)[\p{P}\p{S}])/u;

/** Closes the code and the emphasis that are still open in the last paragraph. */
function closeMarks(text: string): string {
  const start = text.lastIndexOf('\n\n') + 1;
  const paragraph = text.slice(start);
  const spans = codeSpans(paragraph);
  const open: string[] = [];
  let from = 0;
  for (const { 0: mark, index } of withoutPlainStars(paragraph).matchAll(MARK)) {
    if (index < from || mark.startsWith('\\')) continue;
    const before = paragraph.charAt(index - 1);
    const after = paragraph.charAt(index + mark.length);
    // One alone says "about": "~20".
    if (mark === '~' && after) continue;
    const codeEnd = spans.get(index);
    if (codeEnd) from = codeEnd;
    else if (open.at(-1) === mark && /\S/.test(before)) open.pop();
    // Three stars may end what one and two have opened.
    else if (open.slice(-2).join('') === mark && /\S/.test(before)) open.splice(-2);
    else if (after === '') return close(text.slice(0, start + index), open);
    else if (/\S/.test(after) && !(LETTER.test(before) && NO_OPENER.test(mark + after))) {
      open.push(mark);
      if (mark.startsWith('`')) break;
    }
  }
  return close(text, open);
}

const close = (text: string, open: readonly string[]) =>
  open.length > 0 ? text.trimEnd() + [...open].reverse().join('') : text;
