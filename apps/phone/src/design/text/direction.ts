export type Direction = 'ltr' | 'rtl';

const TELLING = /[\p{L}\u200E\u200F]/u;
const LEFTWARD = /[\u0590-\u08FF\u200F\uFB1D-\uFDFF\uFE70-\uFEFC]/;

/** Which way a text runs: its first letter tells, as it does to phones and browsers. Numbers run with what surrounds them. */
export function directionOf(text: string): Direction | undefined {
  const telling = TELLING.exec(text)?.[0];
  if (!telling) return undefined;
  return LEFTWARD.test(telling) ? 'rtl' : 'ltr';
}
