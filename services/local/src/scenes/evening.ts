import { type Colour, madePng } from '../made-png';

export const EVENING_SIZE = { width: 1200, height: 800 };

const SKY: Colour[] = [
  [53, 48, 122],
  [200, 100, 124],
  [255, 190, 133],
];
const WATER: Colour[] = [
  [242, 162, 126],
  [58, 52, 120],
];
const FAR_HILL: Colour = [122, 74, 128];
const NEAR_HILL: Colour = [75, 54, 112];
const SUN: Colour = [255, 241, 214];
const SHORE = 545;

function mixed([red, green, blue]: Colour, to: Colour, share: number): Colour {
  const part = Math.min(Math.max(share, 0), 1);
  return [red + part * (to[0] - red), green + part * (to[1] - green), blue + part * (to[2] - blue)];
}

/** The colour at a share of the way through some others. */
function along(colours: Colour[], share: number): Colour {
  const place = share * (colours.length - 1);
  const from = Math.min(Math.floor(place), colours.length - 2);
  return mixed(colours[from]!, colours[from + 1]!, place - from);
}

const hillTops = (x: number): [far: number, near: number] => [
  440 - 45 * Math.sin(x / 190) - 12 * Math.sin(x / 71),
  490 - 35 * Math.sin(x / 260 + 2),
];

function colourAt(x: number, y: number): Colour {
  const glitter = Math.abs(x - 800) < 90 * Math.abs(Math.sin(y / 9)) && y % 18 < 5 && y < 660;
  if (y >= SHORE) {
    const water = along(WATER, (y - SHORE) / (EVENING_SIZE.height - SHORE));
    return glitter ? mixed(water, SUN, 0.55) : water;
  }
  const sky = along(SKY, y / SHORE);
  const beforeSun = mixed(sky, SUN, 70 - Math.hypot(x - 800, y - 430));
  // Part of a dot lies above the hill's edge, and part below.
  const [far, near] = hillTops(x);
  return mixed(mixed(beforeSun, FAR_HILL, y - far), NEAR_HILL, y - near);
}

/** A river in the evening. */
export const paintEvening = () => madePng(EVENING_SIZE.width, EVENING_SIZE.height, colourAt);
