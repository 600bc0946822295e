import { dt } from '#/i18n/dictation-texts';
import { tr } from '#/i18n/lookup';
import type { VoiceHint } from './voice-hints';

/** In the reader's language. */
export const hintText = ({ key, message }: VoiceHint) => (key === 'raw' ? tr(message) : dt(key));
