// What the mascot wears, holds and has around it. Each is drawn around its own middle.
import { line, oval, path, place, shaded, soft } from './shapes.mjs';

/**
 * `more` goes into the tag as it is, so it has to be complete attributes. With `rx` alone, SVG
 * rounds both directions alike.
 */
const box = (x, y, width, height, corner, fill, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${corner}" fill="${fill}" ${more}/>`;

/** The band goes behind the ears, the cups lie on the cheeks: both in the head's own units. */
export const headband = (colors) =>
  line('M-122 0C-126-74-70-112 0-112C70-112 126-74 122 0', colors.dark[1], 14) +
  line('M-98-62C-74-92-40-109 0-109', colors.dark[0], 5);

/**
 * One cup is drawn for the right side, with its cushion towards the head; for side -1, `scale(-1
 * 1)` mirrors it at x = -118. A plain string is enough, as the palette's colours come in through
 * gradient ids.
 */
export const earCups = [-1, 1]
  .map((side) => {
    const shell = `M0-38C22-38 32-22 32 2C32 26 22 42 0 42C-10 42-12 36-12 28V-24C-12-32-10-38 0-38Z`;
    const cushion = box(-18, -34, 20, 72, 10, 'url(#dark)');
    const shine = oval(14, -16, 9, 13, '#FFFFFF', `opacity="0.4" ${soft(3)}`);
    return `<g transform="translate(${side * 118} 2) scale(${side} 1)">${cushion}${shaded(shell, 'url(#star)', shine)}</g>`;
  })
  .join('');

/**
 * The brim follows the dome and the ridge because it hides their lower edge: they end at y = -64,
 * and it covers -74 to -54.
 */
export const hardHat = [
  shaded(
    'M-70-64C-70-116-40-136 0-136C40-136 70-116 70-64Z',
    'url(#yellow)',
    oval(-30, -112, 24, 14, '#FFFFFF', `opacity="0.5" ${soft(6)}`),
  ),
  shaded(
    'M-15-64V-128C-15-144 15-144 15-128V-64Z',
    'url(#yellow)',
    box(-15, -140, 9, 80, 0, '#FFFFFF', 'opacity="0.35"'),
  ),
  box(-88, -74, 176, 20, 10, 'url(#yellow)'),
  box(-80, -71, 160, 5, 2.5, '#FFFFFF', 'opacity="0.4"'),
].join('');

/**
 * The handle comes first so that the cup, which reaches to x = 27, covers both its ends. The rim
 * and the drink come last, over the cup's straight top.
 */
export const mug = (colors) =>
  line('M22-8C46-14 46 22 20 18', colors.star[1], 9) +
  shaded(
    'M-27-26H27V12C27 26 18 32 0 32C-18 32-27 26-27 12Z',
    'url(#star)',
    oval(-16, 0, 6, 26, '#FFFFFF', `opacity="0.35" ${soft(3)}`),
  ) +
  path(
    'M-1-8Q2 2 11 4Q2 6-1 16Q-4 6-13 4Q-4 2-1-8Z',
    '#FFFFFF',
    'stroke="#FFFFFF" stroke-width="3" stroke-linejoin="round"',
  ) +
  oval(0, -26, 27, 7, colors.star[0]) +
  oval(0, -25, 22, 4.6, '#7A3B2E');

/**
 * The ring is drawn last, from y = 4 to 13, over the place where the handle meets the head.
 */
export const microphone = (colors) =>
  shaded('M-9 10L-6 66Q0 72 6 66L9 10Z', 'url(#dark)') +
  shaded(
    'M-20-8a20 20 0 0 1 40 0v6a20 20 0 0 1-40 0z',
    'url(#metal)',
    line('M-20-14H20M-20-4H20M-20 6H20M-10-30V20M0-30V20M10-30V20', colors.dark[0], 1.6, 'opacity="0.35"'),
  ) +
  box(-21, 4, 42, 9, 4.5, colors.star[1]);

export const soundWaves = (colors) =>
  line('M0-13Q9 0 0 13', colors.prism[0], 7) +
  line('M15-25Q32 0 15 25', colors.prism[1], 7) +
  line('M31-37Q55 0 31 37', colors.prism[2], 7);

export const note = (color) =>
  line('M7 12V-20Q18-18 20-6', color, 6) + oval(-1, 13, 10, 7.5, color, 'transform="rotate(-20 -1 13)"');

export const speechBubble =
  shaded(
    'M-50-14C-50-36-34-44 0-44C34-44 50-36 50-14C50 10 34 20 0 20C-6 20-11 20-16 19C-22 30-34 34-42 34C-37 28-35 20-35 13C-46 7-50-1-50-14Z',
    'url(#bubble)',
  ) + [-22, 0, 22].map((x) => oval(x, -12, 6.5, 6.5, '#FFFFFF')).join('');

/**
 * `size` has to be more than 24, since the corners take 12 at each end: at 56 the top edge starts
 * at -16 and runs 32. The dark oval is centred at 0.55 of the size, below the lower edge, and
 * `shaded` cuts off what sticks out.
 */
export const block = (color, size = 56) =>
  shaded(
    `M${-size / 2 + 12} ${-size / 2}h${size - 24}q12 0 12 12v${size - 24}q0 12-12 12h${24 - size}q-12 0-12-12v${24 - size}q0-12 12-12z`,
    color,
    oval(0, size * 0.55, size * 0.6, size * 0.2, '#1C1440', `opacity="0.3" ${soft(6)}`) +
      oval(-size * 0.18, -size * 0.3, size * 0.22, size * 0.1, '#FFFFFF', `opacity="0.5" ${soft(3)}`),
  );

export const hammer = (colors) =>
  box(-5.5, -34, 11, 84, 5.5, 'url(#yellow)') +
  shaded(
    'M-30-52h46q12 0 12 12v4q0 12-12 12h-46q-7 0-7-7v-14q0-7 7-7z',
    'url(#metal)',
    box(-40, -34, 80, 14, 0, colors.dark[0], 'opacity="0.2"'),
  );

/**
 * `size` is half the letter's width and height: 8 gives a letter 16 wide with a stroke of 4.96.
 */
export const zed = (color, size) =>
  line(`M${-size} ${-size}H${size}L${-size} ${size}H${size}`, color, size * 0.62);

/**
 * Each is x, y and turn on the whole canvas, so the confetti needs no `place` of its own in a
 * pose.
 */
const PAPERS = [
  [46, 66, 20],
  [92, 22, -30],
  [24, 150, 60],
  [356, 70, -20],
  [304, 20, 40],
  [378, 148, 10],
  [138, 10, 70],
  [262, 12, -50],
  [18, 236, -15],
  [384, 240, 35],
  [58, 300, 50],
  [346, 306, -40],
];

/**
 * Colours repeat after four and shapes after three, so the twelve papers give each colour one
 * round piece and two oblong ones. A `prism` with fewer than four colours would leave some without
 * a fill.
 */
export const confetti = (colors) =>
  PAPERS.map(([x, y, turn], index) => {
    const color = colors.prism[index % 4];
    const shape = index % 3 === 0 ? oval(0, 0, 6.5, 6.5, color) : box(-5, -9, 10, 18, 3.5, color);
    return place(shape, x, y, turn);
  }).join('');

/** A sheet of paper with a few lines on it, to hide behind. */
export const sheet =
  box(-166, 0, 332, 132, 30, 'url(#card)') +
  box(-166, 0, 332, 132, 30, 'none', `stroke="#FFFFFF" stroke-opacity="0.35" stroke-width="3"`) +
  box(-120, 58, 150, 13, 6.5, '#FFFFFF', 'opacity="0.55"') +
  box(-120, 86, 90, 13, 6.5, '#FFFFFF', 'opacity="0.35"');

export const sun = oval(0, 0, 160, 160, 'url(#sun)');
