/*
 * Sets the reading of markdown that is hard to parse against that of ordinary paragraphs of the
 * same length. Each hostile text becomes one bench, with the ordinary text as its baseline.
 */
import type { Bench } from '../../../scripts/bench-types';
import { markdownReader } from '../src/markdown/read-markdown';

const MEGABYTE = 2 ** 20;
/**
 * Repeats the piece past the length and cuts it there, so the last one may be incomplete. The
 * length counts UTF-16 units, not bytes.
 */
const megabyteOf = (piece: string) => piece.repeat(Math.ceil(MEGABYTE / piece.length)).slice(0, MEGABYTE);

/**
 * Makes a new reader for every run, so that no run can profit from what an earlier one left in its
 * reader.
 */
const read = (text: string) => markdownReader()(text);

const ordinary = megabyteOf(
  'The kettle sings, the **window** fogs, and `nobody` has [looked](https://example.com) at the clock since noon.\n\n',
);

const hostile = {
  brackets: megabyteOf('['),
  backticks: megabyteOf('` `` ``` '),
  dollars: megabyteOf('$'),
  'formulas that cross paragraphs': megabyteOf('$$\n\n$$ '),
  'opened footnotes': megabyteOf('[^'),
  'commands before equations': megabyteOf(
    '\\ab\\ab\\ab\\ab\\ab\\ab\\ab\\ab\\ab\\ab\\ab\\ab \\begin{cases}\\end{cases}',
  ),
  'nested quotes': megabyteOf('> '),
  'nested emphasis': megabyteOf('*_'),
  'half addresses': megabyteOf('https://中'),
};

export const benches: Bench[] = Object.entries(hostile).map(([what, text]) => ({
  name: `a megabyte of ${what}, to one of ordinary paragraphs`,
  limit: 5,
  baseline: () => read(ordinary),
  run: () => read(text),
}));
