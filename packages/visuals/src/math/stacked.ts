import { readName, type TexReader } from './tex-reader';

const DEPTHS = new Map([
  ['begin', 1],
  ['end', -1],
  ['{', 1],
  ['}', -1],
]);

/**
 * Puts the lines of a formula below each other, and what "&" marks in them: TeX does so only within an environment, which
 * people leave out.
 */
export function stacked(tex: string): string {
  const reader: TexReader = { tex, at: 0 };
  let depth = 0;
  let isAligned = false;
  let hasLines = false;
  while (reader.at < tex.length) {
    let mark = tex.charAt(reader.at);
    reader.at += 1;
    if (mark === '\\') {
      const name = readName(reader);
      if (name === '\\' && depth === 0) hasLines = true;
      mark = name.length > 1 ? name : '';
    }
    depth += DEPTHS.get(mark) ?? 0;
    if (mark === '&' && depth === 0) isAligned = true;
  }
  if (!isAligned && !hasLines) return tex;
  const environment = isAligned ? 'aligned' : 'gathered';
  // On a line of its own, or a comment would swallow the end.
  return `\\begin{${environment}}${tex.replace(/\\\\\s*$/, '')}\n\\end{${environment}}`;
}
