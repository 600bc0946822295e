/** How far a finger goes before it is taken at its word. */
const WAY = 24;

export interface Fold {
  isFolded: boolean;
  /** Where the hours were as the finger last turned back. */
  turn: number;
}

/** What becomes of the controls above the hours when these are scrolled to `y`. `room` is what the hours gain without them. */
export function foldAt(y: number, { isFolded, turn }: Fold, room: number, isByFinger: boolean): Fold {
  // Above the first hour there is nothing to show in their place.
  if (y < room) return { isFolded: false, turn: y };
  if (!isByFinger) return { isFolded, turn: y };
  const way = isFolded ? turn - y : y - turn;
  if (way > WAY) return { isFolded: !isFolded, turn: y };
  return { isFolded, turn: way < 0 ? y : turn };
}
