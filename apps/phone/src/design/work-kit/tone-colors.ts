/*
 * Picks the text and background colours of a status from whichever palette the caller hands in.
 */
import type { Tone } from '#/design/status/Pill';

interface TonePalette {
  ok: string;
  okSoft: string;
  warn: string;
  warnSoft: string;
  bad: string;
  badSoft: string;
  accent: string;
  accentSoft: string;
  dim: string;
  sunk: string;
}

/** The colours of a status in a palette. */
export function toneColors(palette: TonePalette, tone: Tone): { fg: string; bg: string } {
  // These four have a soft partner by name: 'warn' gives `warn` on `warnSoft`. Others, such as
  // 'busy', share `dim` on `sunk`.
  if (tone === 'ok' || tone === 'warn' || tone === 'bad' || tone === 'accent') {
    return { fg: palette[tone], bg: palette[`${tone}Soft`] };
  }
  return { fg: palette.dim, bg: palette.sunk };
}
