// Keys, signatures and challenges travel as unpadded base64url.

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_';
/** The six bits that each character stands for. Standard base64 writes the last two as "+" and "/". */
const VALUES = new Map(Array.from(ALPHABET, (char, value) => [char, value])).set('+', 62).set('/', 63);

export function b64url(bytes: Uint8Array): string {
  let text = '';
  for (let i = 0; i < bytes.length; i += 3) {
    const [a = 0, b = 0, c = 0] = bytes.subarray(i, i + 3);
    const group = (a << 16) | (b << 8) | c;
    const chars = Math.min(3, bytes.length - i) + 1;
    for (let char = 0; char < chars; char++) text += ALPHABET[(group >> (18 - 6 * char)) & 63];
  }
  return text;
}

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
