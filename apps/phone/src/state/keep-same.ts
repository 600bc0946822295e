import { isRecord } from '@ruvo/protocol/values/json-record';

/**
 * Returns `now` with every part that equals its counterpart in `before` replaced by that same object, so that screens
 * redraw only what has changed. Both are JSON; items of a list are matched by their `id`.
 */
export function keepSame<T>(before: unknown, now: T): T {
  if (before === now || !isRecord(before) || !isRecord(now) || Array.isArray(before) !== Array.isArray(now))
    return now;
  const kept =
    Array.isArray(before) && Array.isArray(now) ? keepItems(before, now) : keepMembers(before, now);
  const isSame =
    Object.keys(before).length === Object.keys(kept).length &&
    Object.entries(kept).every(([key, value]) => Object.is(value, before[key]));
  return (isSame ? before : kept) as T;
}

const keepMembers = (before: Record<string, unknown>, now: object) =>
  Object.fromEntries(Object.entries(now).map(([key, value]) => [key, keepSame(before[key], value)]));

function keepItems(before: unknown[], now: unknown[]): unknown[] {
  const idOf = (item: unknown, index: number) => (isRecord(item) && item.id) || index;
  const known = new Map(before.map((item, index) => [idOf(item, index), item]));
  return now.map((item, index) => keepSame(known.get(idOf(item, index)), item));
}
