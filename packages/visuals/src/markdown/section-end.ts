// Cuts a text where nothing that follows can change what stands above: after paragraphs, code and tables, and between the
// items of a list. Of a text that grows, only its last section has to be read again.

import { fencedCodeEnd } from './fenced-code';

const BLANK_LINE = /[ \t]*\n/y;
const INDENTED = /(?: {4}| {0,3}\t)[ \t]*\S/y;
const NOT_INDENTED = / {0,3}\S/y;
const ITEM = /(?:[-*+]|\d{1,9}[.)])[ \t]+\S/y;
/** What a paragraph takes for a list, rather than for a sum or a year at the start of a line. */
const ITEM_AFTER_TEXT = /(?:[-*+]|1[.)])[ \t]+\S/y;
const FENCE = / {0,3}[`~]/y;
const HTML = / {0,3}</y;
/** Goes on after empty lines. */
const LASTING_HTML = / {0,3}<(?:!--|(?:pre|script|style|textarea)(?=[\s>]))/iy;
const HTML_END = /-->|<\/(?:pre|script|style|textarea)>/gi;

const isAt = (pattern: RegExp, text: string, place: number) => {
  pattern.lastIndex = place;
  return pattern.test(text);
};

function nextLine(text: string, from: number): number {
  const end = text.indexOf('\n', from);
  return end < 0 ? text.length : end + 1;
}

/** A table may follow words or a list item without an empty line, but not what it could belong to. */
const OTHER_THAN_WORDS = /[|<>]/;

/** The first two lines of a table, without what could stand for anything else. */
const TABLE_HEAD = /\|[^$\\\n]*\| *\n\|(?: *:?-+:? *\|)+ *\n/y;

/** The head of the table that begins there, if one does. */
export function tableHead(text: string, at: number): string | undefined {
  if (text.charAt(at) !== '|' || !isAt(TABLE_HEAD, text, at)) return undefined;
  const head = text.slice(at, TABLE_HEAD.lastIndex);
  const [names, marks] = head.split('\n').map((line) => line.split('|').length);
  return names === marks ? head : undefined;
}

/** So many lines of a long table are read at once. */
const ROWS = 20;

/**
 * Where the section ends that begins at `start`, looked for after `from`. It is the text's own end while more may belong to
 * the section. `isTable`: it begins with rows, and others may stand in a section of their own.
 */
export function sectionEnd(text: string, start: number, from = start, isTable = false): number {
  const isList = isAt(ITEM, text, start);
  const isIndented = isAt(INDENTED, text, start);
  let item = isList ? ITEM : ITEM_AFTER_TEXT;
  let inHtml = false;
  let rows = isTable && from === start ? 0 : Number.NaN;
  let afterBlank = false;

  for (let line = from === start ? start : nextLine(text, from); line < text.length; ) {
    if (isAt(BLANK_LINE, text, line)) {
      afterBlank = true;
      line = nextLine(text, line);
      continue;
    }
    const isOutermost = !/[ \t]/.test(text.charAt(line));
    if (text.charAt(line) !== '|') rows = Number.NaN;
    else if (rows >= ROWS && !afterBlank) return line;
    rows += 1;
    const codeEnd = isIndented || !text.includes('\n', line) ? undefined : fencedCodeEnd(text, line);
    // Code may also begin within a quote or a list item.
    const isFence = codeEnd !== undefined && isAt(FENCE, text, line);
    if (line > start) {
      if (isIndented && isAt(NOT_INDENTED, text, line)) return line;
      if (afterBlank && (isOutermost || (!isList && !isIndented && isAt(INDENTED, text, line)))) return line;
      if (isOutermost && !inHtml && (isFence || isAt(item, text, line))) return line;
      if (isOutermost) item = text.charAt(line) === '|' ? ITEM : ITEM_AFTER_TEXT;
      if (tableHead(text, line) && !OTHER_THAN_WORDS.test(text.slice(start, line))) return line;
    }
    afterBlank = false;

    let end = line;
    if (codeEnd !== undefined) {
      if (line === start && isFence) return nextLine(text, codeEnd);
      end = codeEnd;
    } else if (isAt(HTML, text, line)) {
      inHtml = true;
      if (isAt(LASTING_HTML, text, line)) end = isAt(HTML_END, text, line) ? HTML_END.lastIndex : text.length;
    }
    line = nextLine(text, end);
  }
  return text.length;
}
