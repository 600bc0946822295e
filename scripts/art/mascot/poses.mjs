// The mascot's poses: where its limbs are, how it looks, and what it has with it.
import * as body from './figure.mjs';
import * as props from './props.mjs';
import { path, place } from './shapes.mjs';

/**
 * The canvas is 400 wide, so 158 and 242 lie 42 to either side of its middle at 200.
 */
const LEFT = [158, 288];
const RIGHT = [242, 288];
/**
 * Eight further out and ten lower than `RIGHT`, for arms that are drawn over the head.
 */
const RAISED_RIGHT = [250, 298];
const HANGING_LEFT = { shoulder: LEFT, elbow: [124, 312], hand: [142, 338] };
const TAIL_LEFT = [
  [170, 350],
  [62, 376],
  [58, 282],
];
/**
 * Mirrors the tail at x = 200: its tip [58, 282] becomes [342, 282]. `seated` falls back on this
 * one when a pose names no tail.
 */
const TAIL_RIGHT = TAIL_LEFT.map(([x, y]) => [400 - x, y]);

// Ears say much: pricked up for a thought, loose in comfort.
const PRICKED = { angle: 22, curl: 8 };
const PERKED = { angle: 30, curl: 10 };
const LOOSE = { angle: 38, curl: 14 };

/** `over` puts an arm before the head; `held` stands behind such arms. */
export const POSES = {
  // The raised hand reaches x = 354, where the default tail would end at 342, so the pose names
  // the left tail.
  wave: () => ({
    arms: [
      HANGING_LEFT,
      {
        shoulder: RAISED_RIGHT,
        elbow: [350, 306],
        hand: [354, 194],
        paw: 'palm',
        turn: 8,
        width: 50,
        over: true,
      },
    ],
    tail: TAIL_LEFT,
    head: { at: [188, 190], tilt: -5, ears: [LOOSE, PERKED] },
    star: { at: [181, 46], turn: -5 },
    face: { mouth: 'open' },
  }),
  // Neither arm has `over`, so the head is drawn after both.
  hello2: () => ({
    arms: [
      { shoulder: LEFT, elbow: [126, 330], hand: [184, 324] },
      { shoulder: RIGHT, elbow: [274, 330], hand: [216, 324] },
    ],
    head: { at: [200, 190], tilt: 3, ears: [PERKED, LOOSE] },
    star: { at: [206, 46], turn: 3 },
  }),
  // The mug is `held`, so it is drawn after the head and before both `over` arms, whose hands then
  // cover its sides: it reaches from 173 to 227, and they end at 172 and 228.
  morning: (colors) => ({
    behind: place(props.sun, 200, 168),
    arms: [
      { shoulder: LEFT, elbow: [118, 330], hand: [172, 322], over: true },
      { shoulder: RIGHT, elbow: [282, 330], hand: [228, 322], over: true },
    ],
    held: place(props.mug(colors), 200, 312),
    head: { at: [200, 186], tilt: -3, ears: [LOOSE, LOOSE] },
    star: { at: [194, 42], turn: -3 },
    face: { eyes: 'closed' },
  }),
  music: (colors) => ({
    arms: [
      HANGING_LEFT,
      { shoulder: RAISED_RIGHT, elbow: [356, 330], hand: [334, 222], width: 44, over: true },
    ],
    tail: TAIL_LEFT,
    head: {
      at: [196, 194],
      tilt: 5,
      behind: props.headband(colors),
      worn: props.earCups,
      ears: [LOOSE, LOOSE],
    },
    star: { at: [209, 36], turn: 5, size: 26 },
    face: { mouth: 'small', look: [2, -2] },
    front:
      place(props.note(colors.accent), 28, 96, -10) + place(props.note(colors.prism[3]), 370, 96, 10, 0.9),
  }),
  // The turn of -24 swings the handle to the right: a point 40 below the microphone's middle lands
  // near (275, 296), close to the hand at (290, 284).
  voice: (colors) => ({
    arms: [
      HANGING_LEFT,
      { shoulder: RAISED_RIGHT, elbow: [312, 344], hand: [290, 284], width: 42, over: true },
    ],
    tail: TAIL_LEFT,
    head: { at: [184, 190], tilt: -4, turn: [5, 0], ears: [PERKED, LOOSE] },
    held: place(props.microphone(colors), 256, 254, -24, 1.15),
    star: { at: [178, 46], turn: -4 },
    face: { eyes: 'happy', mouth: 'talk' },
    front: place(props.soundWaves(colors), 336, 170, -12),
  }),
  idea: (colors) => ({
    arms: [
      { shoulder: LEFT, elbow: [124, 350], hand: [212, 338] },
      { shoulder: [254, 336], elbow: [264, 296], hand: [222, 262], width: 42, over: true },
    ],
    head: { at: [200, 198], tilt: 4, turn: [2, -7], ears: [PRICKED, PRICKED] },
    star: { at: [208, 54], size: 38, shine: 1.5 },
    front: body.star(colors, { at: [158, 20], size: 9 }) + body.star(colors, { at: [262, 24], size: 12 }),
    face: { look: [2, -6], mouth: 'small', brows: 3 },
  }),
  chat: () => ({
    arms: [
      HANGING_LEFT,
      {
        shoulder: RAISED_RIGHT,
        elbow: [306, 330],
        hand: [330, 270],
        paw: 'palm',
        turn: 22,
        width: 46,
        over: true,
      },
    ],
    tail: TAIL_LEFT,
    head: { at: [172, 192], tilt: -3, turn: [6, 0], ears: [PERKED, PERKED] },
    star: { at: [166, 48], turn: -3 },
    face: { mouth: 'talk', look: [3, 0] },
    front: place(props.speechBubble, 338, 160, 0, 1.08),
  }),
  approve: () => ({
    arms: [
      HANGING_LEFT,
      {
        shoulder: RAISED_RIGHT,
        elbow: [306, 344],
        hand: [338, 280],
        paw: 'thumb',
        turn: 6,
        width: 56,
        over: true,
      },
    ],
    tail: TAIL_LEFT,
    head: { at: [190, 190], tilt: 5, ears: [PERKED, LOOSE] },
    star: { at: [202, 46], turn: 5 },
    face: { eyes: ['open', 'happy'], mouth: 'open' },
  }),
  // Without `arms`, `picture` draws the head alone. The sheet's upper edge is at y = 232, and the
  // grips follow it in `front` so that they lie over that edge.
  peek: (colors) => ({
    ground: 150,
    head: { at: [200, 192], tilt: -4, ears: [LOOSE, PERKED] },
    star: { at: [191, 46], size: 28, turn: -4 },
    face: { look: [5, 0], brows: 4 },
    front: place(props.sheet, 200, 232) + body.grip(colors, 84, 234) + body.grip(colors, 316, 234),
  }),
  // Turned by 14, the hammer's handle passes near (336, 255), close to the hand at (340, 256). A
  // block is 56 high, so the one at 344 begins at 316 and the one at 287 ends at 315, just above
  // it.
  build: (colors) => ({
    arms: [
      { shoulder: LEFT, elbow: [128, 326], hand: [98, 300], width: 40 },
      { shoulder: RAISED_RIGHT, elbow: [326, 330], hand: [340, 256], width: 44, over: true },
    ],
    head: {
      at: [208, 198],
      tilt: 3,
      turn: [-6, 2],
      worn: props.hardHat,
      ears: [
        { angle: 50, curl: 4 },
        { angle: 50, curl: 4 },
      ],
    },
    star: { at: [216, 28], size: 18 },
    face: { look: [-4, 3] },
    held: place(props.hammer(colors), 346, 216, 14),
    front: place(props.block(colors.prism[1]), 58, 344) + place(props.block(colors.prism[2]), 62, 287, -5),
  }),
  // Only the figure and its star rise with `jump`: the star is drawn at y = 58 - 12 = 46, while
  // the ground and the confetti stay.
  celebrate: (colors) => ({
    arms: [
      {
        shoulder: [150, 298],
        elbow: [52, 296],
        hand: [48, 196],
        paw: 'palm',
        turn: -12,
        width: 48,
        over: true,
      },
      {
        shoulder: RAISED_RIGHT,
        elbow: [348, 296],
        hand: [352, 196],
        paw: 'palm',
        turn: 12,
        width: 48,
        over: true,
      },
    ],
    jump: 12,
    ground: 62,
    head: { at: [200, 198], ears: [LOOSE, LOOSE] },
    star: { at: [200, 58], size: 34, shine: 1.5, turn: 10 },
    face: { eyes: 'happy', mouth: 'open' },
    behind: props.confetti(colors),
  }),
  // Having no `arms`, it brings its own back and tail: the back goes behind the head, the tail in
  // front of it. The letters grow from 8 to 16 as they rise.
  sleep: (colors) => ({
    behind: body.curledBack(colors),
    ground: 140,
    head: {
      at: [168, 268],
      tilt: -5,
      ears: [
        { angle: 32, curl: 30 },
        { angle: 30, curl: 26 },
      ],
    },
    star: { at: [330, 178], size: 22, shine: 0.7, turn: 14 },
    face: { eyes: 'closed', mouth: 'small' },
    front:
      body.tail(
        colors,
        [
          [340, 296],
          [366, 366],
          [150, 352],
        ],
        0.3,
      ) +
      place(props.zed(colors.accent, 8), 166, 128, 6) +
      place(props.zed(colors.accent, 12), 200, 86, -4) +
      place(props.zed(colors.accent, 16), 246, 36, 6),
  }),
};

/**
 * Stacks the figure from back to front: tail, torso, resting arms, head, what is held, raised
 * arms. The order of the statements matters, because `behind` grows along with the layers.
 */
function seated(colors, pose) {
  // What `body.arm` returns is spread last, so it wins over a field of the same name; `over` is
  // read from the merged object below.
  const arms = pose.arms.map((one) => ({ ...one, ...body.arm(colors, one) }));
  const resting = arms.filter((one) => !one.over);
  const raised = arms.filter((one) => one.over);
  // Every arm casts its shadow on what was drawn before it.
  const behind = [body.bodyOutline];
  // Besides returning the drawing, it adds the arm to `behind`, so the next arm's shadow can fall
  // on this one. It has to run once for each arm, in drawing order.
  const lay = ({ outline, drawn }) => {
    const shadow = body.shadowOn(colors, behind.join(''), outline);
    behind.push(path(outline));
    // The shadow comes first, so the arm covers the part of it that lies underneath.
    return shadow + drawn;
  };
  const layers = [body.tail(colors, pose.tail ?? TAIL_RIGHT), body.torso(colors, pose.jump && 8)];
  // The resting arms are laid while `behind` still lacks the head, so they cast no shadow on it.
  // What is held never joins `behind`.
  layers.push(...resting.map(lay), body.head(colors, pose.head, pose.face), pose.held ?? '');
  // Has to stand between the two groups of arms: the raised ones cast their shadows on the head
  // too.
  behind.push(body.headOutline(pose.head));
  layers.push(...raised.map(lay));
  return layers.join('');
}

/** The whole picture as SVG text. */
export function picture(colors, name) {
  // A name that isn't in `POSES` throws here. Poses that need no colours ignore the argument.
  const pose = POSES[name](colors);
  const figure = pose.arms ? seated(colors, pose) : body.head(colors, pose.head, pose.face);
  // Later entries cover earlier ones. The ground is outside the moved group, so a jump parts the
  // figure from it.
  const drawing = [
    pose.behind ?? '',
    body.ground(colors, pose.ground ?? 92),
    place(figure + body.star(colors, pose.star), 0, -(pose.jump ?? 0)),
    pose.front ?? '',
  ];
  // Fills such as `url(#card)` in the props are mere references: each id they name has to be
  // defined in these `defs`.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="400" viewBox="0 0 400 400"><defs>${body.paints(colors)}</defs>${drawing.join('')}</svg>`;
}
