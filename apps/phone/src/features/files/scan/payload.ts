import { clipText } from '@ruvo/protocol/values/clip-text';

/** Control characters, and those that have no width or turn the direction: they can make a text look like another. */
export const HIDDEN_CHARS_RE =
  /[\u0000-\u0008\u000B\u000C\u000E-\u001F\u007F\u200B-\u200F\u202A-\u202E\u2066-\u2069]/g;
export const PAYLOAD_MAX = 1500;

/** What a code holds, as far as anybody reads it. */
export const cleanPayload = (text: string): string =>
  clipText(text.replace(HIDDEN_CHARS_RE, '').trim(), PAYLOAD_MAX, PAYLOAD_MAX);

/** A camera reports one code many times a second. */
export function isNewCode(text: string, taken: string, dismissed: string): boolean {
  const payload = cleanPayload(text);
  return payload !== '' && payload !== taken && payload !== dismissed;
}
