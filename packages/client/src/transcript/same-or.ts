import { isRecord } from '@ruvo/protocol/values/json-record';

/** Guards against endless nesting: anything deeper counts as different. */
const MAX_DEPTH = 60;

/** Returns `before` itself when both say the same, so that screens redraw only for news. */
export const sameOr = <T>(before: T, after: T): T => (isSameValue(before, after) ? before : after);

/** A member that is undefined counts as one that is not there. */
function isSameValue(a: unknown, b: unknown, depth = 0): boolean {
  if (a === b) return true;
  if (!isRecord(a) || !isRecord(b) || depth > MAX_DEPTH || Array.isArray(a) !== Array.isArray(b))
    return false;
  if (Array.isArray(a) && a.length !== b.length) return false;
  for (const key in a) if (!isSameValue(a[key], b[key], depth + 1)) return false;
  for (const key in b) if (b[key] !== undefined && a[key] === undefined) return false;
  return true;
}
