// Arithmetic on colours written as #RRGGBB.

const byte = (value: number) => Math.round(value).toString(16).padStart(2, '0');
const channels = (color: string) => [0, 2, 4].map((at) => Number.parseInt(color.slice(at, at + 2), 16));

/** The colour with an alpha byte. Anything but six hex digits comes back as it is. */
export const tint = (color: string, alpha: number) =>
  /^#[\da-f]{6}$/i.test(color) ? color + byte(alpha * 255) : color;

/** What the eye sees of `foreground` laid over `background` with opacity `alpha`. */
export function over(foreground: string, background: string, alpha: number) {
  const under = channels(background.slice(1));
  const mixed = channels(foreground.slice(1)).map((channel, i) => {
    return byte(channel * alpha + (under[i] ?? 0) * (1 - alpha));
  });
  return `#${mixed.join('')}`;
}

/** Relative luminance as WCAG 2.0 defines it. */
export function luminance(color: string) {
  const [red = 0, green = 0, blue = 0] = channels(color.replace('#', '')).map((channel) => {
    const c = channel / 255;
    return c <= 0.03928 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** WCAG contrast ratio, from 1 to 21. */
export function contrast(a: string, b: string) {
  const [dark = 0, light = 0] = [luminance(a), luminance(b)].sort((x, y) => x - y);
  return (light + 0.05) / (dark + 0.05);
}
