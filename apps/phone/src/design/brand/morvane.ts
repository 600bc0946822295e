// The maker's symbol and the product's wordmark as outlines. Three squares make a V, the star lies in its crook, and
// in the wordmark this V stands for the letter.

export const MORVANE_RED = '#EF4036';
export const MORVANE_INK = '#0B0B10';

/** The side of the symbol's box. */
export const MORVANE_MARK_SIZE = 416;
export const MORVANE_WORDMARK_WIDTH = 1320;
export const MORVANE_WORDMARK_HEIGHT = MORVANE_MARK_SIZE;
/** Where the symbol begins in the wordmark's box. */
export const MORVANE_SYMBOL_OFFSET = 736;

const SQUARE =
  'a30 30 0 0 1 42.4 0l62.1 62.1a30 30 0 0 1 0 42.4l-62.1 62.1a30 30 0 0 1-42.4 0l-62.1-62.1a30 30 0 0 1 0-42.4z';

export const MORVANE_SQUARES_PATH = `M70.9 124.7${SQUARE}M302.7 124.7${SQUARE}M186.8 240.5${SQUARE}`;

export const MORVANE_STAR_PATH =
  'M218.1 6.7Q240.7 59.4 293.5 82a11 11 0 0 1 0 20.2Q240.7 124.8 218.1 177.6a11 11 0 0 1-20.2 0Q175.3 124.8 122.5 102.2a11 11 0 0 1 0-20.2Q175.3 59.4 197.9 6.7a11 11 0 0 1 20.2 0z';

export const MORVANE_MARK_PATH = MORVANE_SQUARES_PATH + MORVANE_STAR_PATH;

const R =
  'M12 0H204a133 133 0 0 1 68 247L350 399q7 17-11 17H262q-9 0-13-8L182 266H88V404q0 12-12 12H12q-12 0-12-12V12Q0 0 12 0zM88 82V184H201a51 51 0 0 0 0-102z';
const U =
  'M440 210h56q12 0 12 12v68a46 46 0 0 0 92 0v-68q0-12 12-12h56q12 0 12 12v68a126 126 0 0 1-252 0v-68q0-12 12-12z';
const O = 'M1224 224a96 96 0 1 1 0 192 96 96 0 0 1 0-192zm0 64a32 32 0 1 0 0 64 32 32 0 0 0 0-64z';

/** In reading order; the symbol stands before the last. */
export const MORVANE_LETTERS = [R, U, O] as const;
export const MORVANE_HEAD_PATH = R + U;
export const MORVANE_TAIL_PATH = O;
export const MORVANE_MORV_PATH = MORVANE_HEAD_PATH + MORVANE_TAIL_PATH;
