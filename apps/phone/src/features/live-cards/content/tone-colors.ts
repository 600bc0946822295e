import type { CalloutTone, ValueTone } from '@ruvo/protocol/live-cards/ui-words';
import { type Colors, colors } from '#/design/theme';

const TONES: ReadonlyMap<unknown, readonly [text: keyof Colors, fill: keyof Colors, soft: keyof Colors]> =
  new Map([
    ['success', ['successText', 'success', 'successSoft']],
    ['warning', ['warnText', 'warning', 'warnSoft']],
    ['danger', ['dangerText', 'danger', 'dangerSoft']],
  ] as const);

/** The colours of a text, a bar and a surface that say how something is. */
export function toneColors(tone: ValueTone | CalloutTone | undefined) {
  const [text, fill, soft] = TONES.get(tone) ?? (['text', 'accent', 'accentSoft'] as const);
  return { text: String(colors[text]), fill: String(colors[fill]), soft: String(colors[soft]) };
}
