import type { VoiceHint } from '#/features/voice/voice-hints';
import { dt } from '#/i18n/dictation-texts';
import { tr } from '#/i18n/lookup';

/** In the reader's language. */
export const hintText = ({ key, message }: VoiceHint) => (key === 'raw' ? tr(message) : dt(key));
