import type { CardTone } from '@ruvo/protocol/live-cards/ui-words';
import type { Tone } from '#/design/status/Pill';

const TONES: ReadonlyMap<CardTone | undefined, Tone> = new Map([
  ['success', 'ok'],
  ['warning', 'warn'],
  ['danger', 'bad'],
  ['working', 'busy'],
]);

/** How the pill with a card's state looks. */
export const tonePill = (tone: CardTone | undefined): Tone => TONES.get(tone) ?? 'dim';
