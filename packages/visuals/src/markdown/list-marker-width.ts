/** How wide the numbers of a list stand, in points: each column of digits takes 9. */
export function listMarkerWidth(start: number, count: number): number {
  const highest = Math.max(1, Math.abs(start) + Math.max(0, count - 1));
  const places = String(highest).length + (start < 0 ? 1 : 0);
  return 13 + 9 * places;
}
