// The mascot's body: a small fox whose ears make the V of its name, with a star between them that shows its mood. A
// picture is 400 units wide and high; left and right are the viewer's.
import { blurs, glow, gradient, line, oval, path, place, shaded, soft, tube, within } from './shapes.mjs';

const HEAD =
  'M0-92C66-92 112-60 119-12C121 4 127 20 140 33C131 40 120 42 111 41C96 76 52 92 0 92C-52 92-96 76-111 41C-120 42-131 40-140 33C-127 20-121 4-119-12C-112-60-66-92 0-92Z';
const MASK = 'M0-16C16-50 84-52 96-2C106 46 60 80 0 80C-60 80-106 46-96-2C-84-52-16-50 0-16Z';
const BODY =
  'M200 246C246 246 263 296 265 326C267 358 241 371 200 371C159 371 133 358 135 326C137 296 154 246 200 246Z';
const BIB =
  'M152 256C158 300 178 320 187 322C192 324 194 332 200 337C206 332 208 324 213 322C222 320 242 300 248 256Z';

/** Light that runs along an outline, on its inner side. */
const edge = (colors, outline) =>
  colors.edge ? line(outline, colors.light, 4, `opacity="${colors.edge}" ${soft(3)}`) : '';

/** Light that falls on a rounded top. */
const shine = (colors, x, y, width) =>
  oval(x, y, width, width * 0.45, colors.light, `opacity="0.5" ${soft(3)}`);

const limb = (colors, outline, light = '') => shaded(outline, 'url(#limb)', light + edge(colors, outline));

const toRadians = (degrees) => (degrees * Math.PI) / 180;

function ear(colors, side, { angle, curl }) {
  const heading = (degrees) => [Math.sin(toRadians(degrees)) * side, -Math.cos(toRadians(degrees))];
  const from = ([x, y], [dx, dy], distance) => [x + dx * distance, y + dy * distance];
  const root = [side * 62, -50];
  const out = heading(angle);
  const onward = heading(angle + curl);
  const middle = from(root, out, 63);
  const tip = from(middle, onward, 68);
  const outline = tube([root, middle, tip], [74, 81, 66, 40], 0.36);
  const inner = tube([from(root, out, 8), middle, from(tip, onward, -17)], [46, 50, 38, 20], 0.38);
  const turned = `transform="rotate(${angle * side} ${root[0]} ${root[1]})"`;
  const shade = oval(root[0], root[1] - 14, 52, 24, colors.deep, `opacity="0.5" ${soft(6)} ${turned}`);
  return shaded(outline, 'url(#ear)', path(inner, 'url(#inner)') + shade + edge(colors, outline));
}

const laughing = (outline, colors) =>
  line(outline, colors.line, 4) + shaded(outline, colors.line, oval(0, 66, 13, 11, '#FF7B76'));

const MOUTHS = {
  smile: (colors) => line('M-13 43Q-6.5 51.5 0 43.5Q6.5 51.5 13 43', colors.line, 4.6),
  small: (colors) => line('M-8 45Q0 51.5 8 45', colors.line, 4.6),
  open: (colors) => laughing('M-19 42Q0 46 19 42Q18 66 0 66Q-18 66-19 42Z', colors),
  talk: (colors) => laughing('M-14 42Q0 46 14 42Q13 60 0 60Q-13 60-14 42Z', colors),
};

const EYEBALL = 'M0-23C11-23 17.5-12 17.5 0C17.5 12 11 23 0 23C-11 23-17.5 12-17.5 0C-17.5-12-11-23 0-23Z';

const EYES = {
  open: (colors, [dx, dy]) =>
    shaded(
      EYEBALL,
      colors.eye[0],
      oval(dx, 21 + dy, 13, 12, colors.eye[1], `opacity="0.9" ${soft(3)}`) +
        oval(dx - 5, dy - 9, 7.2, 7.2, '#FFFFFF') +
        oval(dx + 6.5, dy + 9, 3.3, 3.3, '#FFFFFF', 'opacity="0.65"'),
    ),
  happy: (colors) => line('M-16 6Q0-17 16 6', colors.line, 6),
  closed: (colors) => line('M-16-1Q0 14 16-1', colors.line, 5.6),
};

/** `eyes` are one kind, or the left and the right; `brows` rise towards the middle by so much. */
function face(colors, { eyes = 'open', look = [0, 0], mouth = 'smile', brows } = {}) {
  const [left, right] = Array.isArray(eyes) ? eyes : [eyes, eyes];
  const brow = (side) =>
    line(`M${side * 12} ${brows}Q${side * 2} ${-brows} ${side * -11} ${-brows}`, colors.fur[1], 5.5);
  const cheek = (side) => oval(side * 77, 40, 18, 11, colors.cheek, `opacity="0.7" ${soft(6)}`);
  return [
    place(EYES[left](colors, look), -45, 11),
    place(EYES[right](colors, look), 45, 11),
    brows === undefined ? '' : place(brow(-1), -45, -25) + place(brow(1), 45, -25),
    path('M-6.5 29Q0 25.5 6.5 29Q5 36 0 36Q-5 36-6.5 29Z', '#6A3FA0'),
    MOUTHS[mouth](colors),
    cheek(-1),
    cheek(1),
  ].join('');
}

/** `turn` moves the face over the head, as if it looked that way. */
export function head(colors, { at, tilt = 0, turn = [0, 0], ears, behind = '', worn = '' }, looks) {
  const skull = shaded(
    HEAD,
    'url(#fur)',
    [
      oval(-34, -80, 74, 30, colors.light, `opacity="0.55" ${soft(18)}`),
      oval(8, 102, 120, 26, colors.deep, `opacity="0.55" ${soft(18)}`),
      edge(colors, HEAD),
      place(path(MASK, 'url(#cream)'), turn[0] * 0.6, turn[1] * 0.6),
      place(face(colors, looks), ...turn),
    ].join(''),
  );
  return place(behind + ear(colors, -1, ears[0]) + ear(colors, 1, ears[1]) + skull + worn, ...at, tilt);
}

export const headOutline = ({ at, tilt = 0 }) =>
  path(HEAD, 'none', `transform="translate(${at[0]} ${at[1]}) rotate(${tilt})"`);

const PAWS = {
  /** Seen from below, with its pads. */
  palm: (colors) =>
    [
      [-11, -5],
      [0, -11],
      [11, -5],
    ]
      .map(([x, y]) => oval(x, y, 4.2, 5, colors.inner[0]))
      .join('') + oval(0, 7, 9, 7.5, colors.inner[0]),
  /** Its fingers are folded. */
  thumb: (colors) => line('M2-4H15M3 5H14', colors.deep, 3.6, 'opacity="0.5"'),
};

const THUMB = tube(
  [
    [0, 10],
    [3, -14],
    [-5, -40],
  ],
  [28, 25, 24],
);

/** An arm reaches from its shoulder over its elbow to its hand, which may show its palm or hold up its thumb. */
export function arm(colors, { shoulder, elbow, hand, paw, turn = 0, width = 36 }) {
  const outline = tube([shoulder, elbow, hand], [26, 26, width * 0.8, width]);
  const reach = Math.hypot(hand[0] - elbow[0], hand[1] - elbow[1]);
  const [x, y] = hand.map((end, axis) => end - ((end - elbow[axis]) / reach) * width * 0.5);
  const drawn = [
    paw === 'thumb' ? place(limb(colors, THUMB), x - 4, y - 8, turn) : '',
    limb(colors, outline, shine(colors, x - 3, y - width * 0.2, width * 0.3)),
    paw ? place(PAWS[paw](colors), x, y, turn) : '',
  ];
  return { outline, drawn: drawn.join('') };
}

/** A paw that holds on to an edge from behind. */
export function grip(colors, x, y) {
  const outline = `M${x - 22} ${y}c0-14 9-20 22-20s22 6 22 20v4c0 13-9 18-22 18s-22-5-22-18z`;
  const toes = line(`M${x - 7} ${y + 6}v9M${x + 7} ${y + 6}v9`, colors.deep, 3.6, 'opacity="0.6"');
  return limb(colors, outline, shine(colors, x - 3, y - 12, 14)) + toes;
}

/** The soft shadow that an outline casts on what lies behind it, and nowhere else. */
export const shadowOn = (colors, behind, outline) =>
  within(behind, path(outline, colors.deep, `opacity="0.6" transform="translate(0 4)" ${soft(3)}`));

const TAIL_TIP = 'M-60-60H60V26Q36 48 17 31Q0 52-17 31Q-36 48-60 26Z';

export function tail(colors, curve, taper = 0.4) {
  const [, bend, end] = curve;
  const outline = tube(curve, [24, 50, 68, 58, 30], taper);
  const heading = (Math.atan2(end[1] - bend[1], end[0] - bend[0]) * 180) / Math.PI + 90;
  const tip = place(path(TAIL_TIP, 'url(#cream)'), ...end, heading);
  return limb(colors, outline, tip);
}

function foot(colors, x, drop) {
  const outline = `M${x - 26} ${362 + drop}c0-14 11-21 26-21s26 7 26 21q0 11-26 11t-26-11z`;
  return shadowOn(colors, bodyOutline, outline) + limb(colors, outline, shine(colors, x - 4, 345 + drop, 16));
}

/** Asleep in a ring: its back behind the head, its tail drawn around in front. */
export const curledBack = (colors) => {
  const outline =
    'M170 330C150 258 196 212 256 212C326 212 370 258 370 312C370 352 336 370 270 370H200C184 370 176 352 170 330Z';
  return shaded(
    outline,
    'url(#fur)',
    oval(220, 226, 90, 22, colors.light, `opacity="0.5" ${soft(18)}`) +
      oval(180, 284, 128, 86, colors.deep, `opacity="0.75" ${soft(10)}`) +
      edge(colors, outline),
  );
};

export const bodyOutline = path(BODY);

/** `drop` lets the feet hang, as in a jump. */
export const torso = (colors, drop = 0) =>
  shaded(
    BODY,
    'url(#fur)',
    [
      oval(200, 380, 76, 18, colors.deep, `opacity="0.6" ${soft(18)}`),
      path(BIB, 'url(#cream)'),
      oval(200, 268, 62, 20, colors.deep, `opacity="0.6" ${soft(6)}`),
      edge(colors, BODY),
    ].join(''),
  ) +
  foot(colors, 168, drop) +
  foot(colors, 232, drop);

export function star(colors, { at, size = 32, turn = 0, shine = 1 }) {
  const waist = size * 0.2;
  const outline = `M0 ${-size}Q${waist} ${-waist} ${size} 0Q${waist} ${waist} 0 ${size}Q${-waist} ${waist} ${-size} 0Q${-waist} ${-waist} 0 ${-size}Z`;
  return place(
    [
      oval(0, 0, size * 1.1, size * 1.1, colors.halo, `opacity="${colors.haloStrength * shine}" ${soft(10)}`),
      path(
        outline,
        'url(#star)',
        `stroke="url(#star)" stroke-width="${size * 0.26}" stroke-linejoin="round"`,
      ),
    ].join(''),
    ...at,
    turn,
  );
}

export const ground = (colors, width) =>
  oval(200, 376, width, 8, colors.ground, `opacity="${colors.groundStrength}" ${soft(6)}`);

const GRADIENTS = [
  'fur',
  'limb',
  'ear',
  'inner',
  'cream',
  'metal',
  'dark',
  'sun',
  'yellow',
  'bubble',
  'card',
];

/** What the parts are painted with; stands once in every picture. */
export const paints = (colors) =>
  [
    blurs,
    ...GRADIENTS.map((name) => gradient(name, colors[name])),
    glow('star', colors.star, 'cx="0.4" cy="0.34" r="0.7"'),
  ].join('');
