import { mediaToLinks } from '@ruvo/protocol/files/media-links';

/** An answer without what only makes sense to the eye: the paths of files, and the marks of tables and quotes. */
export const forTheEar = (text: string): string =>
  mediaToLinks(text).split('\n').flatMap(spokenLine).join('\n');

function spokenLine(line: string): string[] {
  if (!line.trimStart().startsWith('|')) return [line.replace(/^\s*>[>\s]*/, '')];
  const cells = line.split('|').flatMap((cell) => cell.trim() || []);
  const isRule = cells.every((cell) => /^:?-+:?$/.test(cell));
  return isRule ? [] : [`${cells.join(', ')}.`, ''];
}
