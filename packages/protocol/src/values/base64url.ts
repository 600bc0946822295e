/**
 * Writes bytes as text, three at a time as four signs of 6 bits each, where a sign's place in this
 * alphabet is its value.
 */
export const BASE64URL = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_';

/** Keys, signatures and challenges travel like this, without padding. */
export function base64url(bytes: Uint8Array): string {
  let text = '';
  for (let i = 0; i < bytes.length; i += 3) {
    // Missing bytes of the last group count as 0, so the shifts work for any length.
    const [a = 0, b = 0, c = 0] = bytes.subarray(i, i + 3);
    const group = (a << 16) | (b << 8) | c;
    // One byte left gives 2 signs and two give 3, which leaves out the padding.
    const chars = Math.min(3, bytes.length - i) + 1;
    for (let char = 0; char < chars; char++) text += BASE64URL[(group >> (18 - 6 * char)) & 63];
  }
  return text;
}
