import { clipText } from '@ruvo/protocol/values/clip-text';
import { oneLine } from '@ruvo/protocol/values/one-line';

/** Spoken messages begin with this mark. */
const VOICE_MARK = /^\[voice\]\s*/i;
const TITLE_MAX = 48;

/** The title of a chat that begins with this message. */
export const titleFrom = (text: string): string =>
  clipText(oneLine(text.replace(VOICE_MARK, '')), TITLE_MAX) || 'New chat';
