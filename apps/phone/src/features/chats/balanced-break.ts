/** The title on two lines of like length, broken between words. */
export function balancedBreak(title: string): string {
  const words = title.trim().split(/\s+/);
  if (words.length < 2) return title;
  const target = title.length / 2;
  let best = { gap: 1, distance: Number.POSITIVE_INFINITY };
  let length = -1;
  for (let gap = 1; gap < words.length; gap++) {
    length += words[gap - 1]!.length + 1;
    const distance = Math.abs(length - target);
    if (distance < best.distance) best = { gap, distance };
  }
  return `${words.slice(0, best.gap).join(' ')}\n${words.slice(best.gap).join(' ')}`;
}
