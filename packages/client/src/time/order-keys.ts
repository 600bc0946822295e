// Todos are ordered by texts between which there is always room for another: one that moves changes no other.

const DIGITS = '0123456789abcdefghijklmnopqrstuvwxyz';

/** A text that comes after `a` and before `b`; null stands for the beginning and the end of all. */
export function keyBetween(a: string | null | undefined, b: string | null | undefined): string {
  if (a && b && a >= b) throw new Error('keyBetween: a must sort before b');
  return midpoint(a ?? '', b ?? null);
}

/** Both read as fractions, digit by digit. */
function midpoint(a: string, b: string | null): string {
  if (b !== null) {
    let same = 0;
    while (same < b.length && (a[same] ?? '0') === b[same]) same++;
    if (same > 0) return b.slice(0, same) + midpoint(a.slice(same), b.slice(same) || null);
  }
  const low = a ? digit(a) : 0;
  const high = b === null ? DIGITS.length : digit(b);
  if (high - low > 1) return DIGITS[Math.floor((low + high) / 2)] ?? '';
  if (b !== null && b.length > 1) return b.slice(0, 1);
  return (DIGITS[low] ?? '') + midpoint(a.slice(1), null);
}

/** Keys made elsewhere may hold anything. */
const digit = (key: string) => Math.max(0, DIGITS.indexOf(key.slice(0, 1)));
