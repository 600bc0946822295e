/** Mixes a colour with white, so that it stands out on a dark ground. */
export function lifted(hex: string) {
  const channels = [0, 2, 4].map((at) =>
    Math.round(Number.parseInt(hex.slice(at, at + 2), 16) * 0.72 + 71.4),
  );
  return `rgb(${channels.join(',')})`;
}
