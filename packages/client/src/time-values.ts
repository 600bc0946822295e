/** Epoch seconds of what a server sends as a time: seconds, milliseconds or a date. 0 when it is none. */
export function epochS(time: unknown): number {
  if (typeof time === 'number') return time > 100_000_000_000 ? time / 1000 : time;
  if (typeof time !== 'string' || time === '') return 0;
  const date = Date.parse(time);
  return Number.isNaN(date) ? Number(time) || 0 : date / 1000;
}

/** Epoch seconds of a date written as text. */
export function dateS(text: unknown): number | undefined {
  const date = typeof text === 'string' ? Date.parse(text) : Number.NaN;
  return Number.isNaN(date) ? undefined : date / 1000;
}

/** Epoch milliseconds of a time in seconds, milliseconds or as a date. 0 when it is none. */
export function toMs(time: unknown): number {
  if (typeof time === 'number') return (time < 1_000_000_000_000 ? time * 1000 : time) || 0;
  return (typeof time === 'string' && Date.parse(time)) || 0;
}
