import { textOf } from '@ruvo/protocol/values/json-record';
import { type Direction, directionOf } from '#/design/text/direction';

/** Which way the lines of a file run: as most of them begin. */
export function linesWay(lines: readonly unknown[]): Direction {
  const ways = lines.map((line) => directionOf(textOf(line)));
  const count = (way: Direction) => ways.filter((found) => found === way).length;
  return count('rtl') > count('ltr') ? 'rtl' : 'ltr';
}

/** Among lines that run to the left, foreign ones keep their own way. Code never does: its signs would change places. */
export const lineWay = (line: string, all: Direction): Direction =>
  all === 'rtl' ? (directionOf(line) ?? 'rtl') : 'ltr';
