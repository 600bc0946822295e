/*
 * Writes a number of seconds as clock time, with hours only from one hour on.
 */
import { inOwnDigits } from '#/i18n/digits';

/** A time in a recording, such as "1:05". */
export function clockText(seconds: number): string {
  const whole = Math.floor(seconds);
  // 3725.9 is cut to 3725, which splits into 1, 2 and 5 and reads "1:02:05". The first part is
  // never padded, so 65 reads "1:05".
  const [hours, minutes, rest] = [Math.floor(whole / 3600), Math.floor(whole / 60) % 60, whole % 60];
  const two = (value: number) => String(value).padStart(2, '0');
  return inOwnDigits(hours > 0 ? `${hours}:${two(minutes)}:${two(rest)}` : `${minutes}:${two(rest)}`);
}
