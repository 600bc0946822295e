// Takes out of markdown what a lexer would break: formulas and footnotes. In a line of text, two private characters with
// a number between them stand for each; a formula of its own becomes a fenced block.

import { marginAt, splitFencedCode } from './fenced-code';
import { replaceMarks } from './replace-marks';

export const MATH_LANG = 'math';

/** Finds formulas by their place in `math`, and references by their place in `footnotes`. */
export const INLINE_TOKEN_RE = /\uE000(\d+)\uE001|\uE002(\d+)\uE003/g;
const PRIVATE = /[\uE000-\uE003]/g;

interface Footnote {
  id: string;
  text: string;
}

export interface PreparedMarkdown {
  md: string;
  /** TeX without its delimiters. */
  math: string[];
  /** The same formulas as they were written. */
  written: string[];
  /** In the order of their first reference; those that are only defined come last. */
  footnotes: Footnote[];
  /** How many of the footnotes the text refers to. */
  referenced: number;
  /** What would end a formula that the text has opened. */
  awaits?: string;
}

const DEFINITION = /^\[\^([^[\]\s]+)\]:[ \t]*(.*)$/gm;

/** `growing` says that more will come: a formula at the end that isn't finished is left out. */
export function prepareMarkdown(source: string, growing = false): PreparedMarkdown {
  const math: string[] = [];
  const written: string[] = [];
  const references = new Map<string, number>();
  const definitions = new Map<string, string>();
  let awaits: string | undefined;

  const formula = (tex: string, source: string) => {
    written.push(source);
    return `\uE000${math.push(tex.trim()) - 1}\uE001`;
  };
  const reference = (id: string) => {
    const index = references.get(id) ?? references.size;
    references.set(id, index);
    return `\uE002${index}\uE003`;
  };

  const prepareText = (text: string, isLast: boolean) => {
    const rest = text.replace(DEFINITION, (_, id: string, words: string) => {
      definitions.set(id, replaceMarks(words.trim(), { formula, reference }));
      return '';
    });
    awaits = undefined;
    const prepared = replaceMarks(rest, {
      formula,
      reference,
      display: displayBlock,
      growing: growing && isLast,
      onOpen: (closer) => {
        awaits ??= closer;
      },
    });
    return prepared.replace(/\n{3,}/g, '\n\n');
  };

  const pieces = splitFencedCode(source.replace(PRIVATE, ''));
  const md = pieces
    .map((piece, index) => (index % 2 ? indentCode(piece) : prepareText(piece, index === pieces.length - 1)))
    .join('');
  const ids = new Set([...references.keys(), ...definitions.keys()]);
  const footnotes = [...ids].map((id) => ({ id, text: definitions.get(id) ?? '' }));
  return { md, math, written, footnotes, referenced: references.size, awaits };
}

function displayBlock(tex: string, margin: string, startsItem: boolean): string {
  const bare = margin.includes('>') ? tex.replace(/\n[ \t>]+/g, '\n') : tex;
  const lines = [`\`\`\`${MATH_LANG}`, ...bare.trim().split('\n'), '```'];
  const block = lines.map((line) => (line.startsWith(margin) ? line : margin + line)).join('\n');
  const blank = `\n${margin.trimEnd()}\n`;
  // After an empty line the item would be over.
  return (startsItem ? block.slice(margin.length) : blank + block) + blank + margin;
}

/** Code in a list item whose lines forget to be indented would end the item, and then not end itself. */
function indentCode(code: string): string {
  const margin = marginAt(code, 0);
  if (!margin || margin.includes('>')) return code;
  return code.replaceAll('\n', `\n${margin}`).replaceAll(`\n${margin}${margin}`, `\n${margin}`);
}
