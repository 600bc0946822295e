// Small tools that draw soft, rounded bodies as SVG text. An outline is the text of a path's `d`.

const round = (value) => Math.round(value * 10) / 10;
const point = (x, y) => `${round(x)} ${round(y)}`;

/**
 * A value on the smooth line (a Catmull-Rom spline) through stops that stand at equal distances. `t` runs from 0 at
 * the first stop to 1 at the last.
 */
function along(stops, t) {
  const place = t * (stops.length - 1);
  const from = Math.min(Math.floor(place), stops.length - 2);
  const [a, b] = [stops[from], stops[from + 1]];
  const before = stops[from - 1] ?? 2 * a - b;
  const after = stops[from + 2] ?? 2 * b - a;
  const u = place - from;
  const curve = 2 * before - 5 * a + 4 * b - after + u * (3 * (a - b) + after - before);
  return a + 0.5 * u * (b - before + u * curve);
}

function onCurve([start, bend, end], t) {
  const mix = (axis) => (1 - t) ** 2 * start[axis] + 2 * t * (1 - t) * bend[axis] + t ** 2 * end[axis];
  const slope = (axis) => (1 - t) * (bend[axis] - start[axis]) + t * (end[axis] - bend[axis]);
  const length = Math.hypot(slope(0), slope(1)) || 1;
  return { x: mix(0), y: mix(1), across: [-slope(1) / length, slope(0) / length] };
}

const roundedEnd = (rest, share) => (rest < share ? Math.sqrt(1 - (1 - rest / share) ** 2) : 1);

/**
 * Something long and soft (an ear, an arm, a tail) around a curve of three points. `widths` stand at equal distances
 * along it. Its ends are half circles; `taper` is the share of the length over which the far end closes instead.
 */
export function tube(curve, widths, taper) {
  const [start, bend, end] = curve;
  const length =
    (Math.hypot(bend[0] - start[0], bend[1] - start[1]) + Math.hypot(end[0] - bend[0], end[1] - bend[1])) *
    0.9;
  const begin = Math.min(0.5, widths[0] / 2 / length);
  const close = taper ?? Math.min(0.5, widths.at(-1) / 2 / length);
  const steps = 44;
  const near = [];
  const far = [];
  for (let step = 0; step <= steps; step++) {
    // Steps are closest at both ends, where the outline turns.
    const t = (1 - Math.cos((step / steps) * Math.PI)) / 2;
    const { x, y, across } = onCurve(curve, t);
    const half = (along(widths, t) / 2) * roundedEnd(t, begin) * roundedEnd(1 - t, close);
    near.push(point(x + across[0] * half, y + across[1] * half));
    far.unshift(point(x - across[0] * half, y - across[1] * half));
  }
  return `M${near.join('L')}L${far.join('L')}Z`;
}

export const path = (d, fill, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`;

let clips = 0;

/** The part of a drawing that lies within some elements. */
export function within(elements, drawing) {
  const id = `clip${++clips}`;
  return `<clipPath id="${id}">${elements}</clipPath><g clip-path="url(#${id})">${drawing}</g>`;
}

/** A filled outline with light and shade that stay within it. */
export const shaded = (outline, fill, shades = '') => path(outline, fill) + within(path(outline), shades);

export const line = (d, color, width, more = '') =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;

export const oval = (x, y, rx, ry, fill, more = '') =>
  `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(rx)}" ry="${round(ry)}" fill="${fill}" ${more}/>`;

const BLURS = [3, 6, 10, 18];

/** Stands once in every picture: `soft` refers to it. */
export const blurs = BLURS.map(
  (radius) =>
    `<filter id="blur${radius}" x="-150%" y="-150%" width="400%" height="400%"><feGaussianBlur stdDeviation="${radius}"/></filter>`,
).join('');

/** What blurs an element; the radius is one of 3, 6, 10 and 18. */
export const soft = (radius) => `filter="url(#blur${radius})"`;

export const place = (content, x, y, turn = 0, scale = 1) =>
  `<g transform="translate(${round(x)} ${round(y)}) rotate(${round(turn)}) scale(${scale})">${content}</g>`;

const stops = (colors) =>
  colors
    .map((color, index) => `<stop offset="${index / (colors.length - 1)}" stop-color="${color}"/>`)
    .join('');

export const gradient = (id, colors) =>
  `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1">${stops(colors)}</linearGradient>`;

export const glow = (id, colors, centre) =>
  `<radialGradient id="${id}" ${centre}>${stops(colors)}</radialGradient>`;
