// Where a dragged row of a list lands. These run next to the finger.

/** Its place among the others as they stand once it is out. `heights` are those of all rows, in their order. */
export function dropSlot(heights: readonly number[], from: number, dragY: number): number {
  'worklet';
  const others = heights.filter((_, index) => index !== from);
  const top = heights.slice(0, from).reduce((sum, height) => sum + height, 0);
  const centre = top + dragY + (heights[from] ?? 0) / 2;
  let above = 0;
  const slot = others.findIndex((height) => {
    above += height;
    return centre < above - height / 2;
  });
  return slot < 0 ? others.length : slot;
}

/** How far the row has moved once it stands in its slot. */
export function slotOffset(heights: readonly number[], from: number, to: number): number {
  'worklet';
  const passed = to > from ? heights.slice(from + 1, to + 1) : heights.slice(to, from);
  const distance = passed.reduce((sum, height) => sum + height, 0);
  return to > from ? distance : -distance;
}

/** How far another row makes room. */
export function roomFor(heights: readonly number[], from: number, to: number, index: number): number {
  'worklet';
  const height = heights[from] ?? 0;
  if (index > from && index <= to) return -height;
  return index < from && index >= to ? height : 0;
}

/** The farthest that a row may be drawn, so that it stays within its list. */
export function withinList(heights: readonly number[], from: number, dragY: number): number {
  'worklet';
  const last = heights.length - 1;
  return Math.min(slotOffset(heights, from, last), Math.max(slotOffset(heights, from, 0), dragY));
}
