// How the client reads and writes keys and signatures as text.

import { BASE64URL } from '@ruvo/protocol/values/base64url';

export { base64url as b64url } from '@ruvo/protocol/values/base64url';

/** The six bits that each character stands for. Standard base64 writes the last two as "+" and "/". */
const VALUES = new Map(Array.from(BASE64URL, (char, value) => [char, value])).set('+', 62).set('/', 63);

/** Reads standard base64 as well. */
export function fromB64url(text: string): Uint8Array {
  const bytes: number[] = [];
  let bits = 0;
  let count = 0;
  let end = text.length;
  while (text[end - 1] === '=') end--;
  for (const char of text.slice(0, end)) {
    const value = VALUES.get(char);
    if (value === undefined) throw new Error('bad base64url');
    bits = ((bits << 6) | value) & 0xffff;
    count += 6;
    if (count >= 8) {
      count -= 8;
      bytes.push((bits >> count) & 0xff);
    }
  }
  return Uint8Array.from(bytes);
}
