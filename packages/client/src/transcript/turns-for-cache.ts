// What the device may keep of a conversation: the words, but no secret that was typed into a page, and no
// pictures, which would fill the little room that a cache has.

import { isRecord } from '@ruvo/protocol/values/json-record';
import type { Turn } from './turns';
import { secretsIn, withoutSecrets } from './typed-secrets';

/** All turns that are written to the device must pass through here. */
export function turnsForCache(turns: Turn[]): Turn[] {
  // A page stays open from one turn to the next, so a secret may show up in any of them.
  const secrets = secretsIn(turns.flatMap(({ steps }) => steps));
  return turns.map((turn) => {
    const { steps, approvals } = turn;
    if (steps.length === 0 && !approvals) return turn;
    // What was to be typed may have needed an approval first, which names it.
    return { ...turn, ...(keepable({ steps, approvals }, secrets) as Pick<Turn, 'steps' | 'approvals'>) };
  });
}

/** Deeper values are left out: `JSON.stringify` would fail on endless nesting. */
const MAX_DEPTH = 60;

const isPicture = (text: string) =>
  text.startsWith('data:image/') || (text.length > 1000 && /^[A-Za-z0-9+/]+={0,2}$/.test(text));

function keepable(value: unknown, secrets: Map<string, string>, depth = 0): unknown {
  if (typeof value === 'string') return isPicture(value) ? undefined : withoutSecrets(value, secrets);
  if (!isRecord(value)) return value;
  if (depth > MAX_DEPTH) return undefined;
  const keep = (entry: unknown) => keepable(entry, secrets, depth + 1);
  if (Array.isArray(value)) return value.map(keep).filter((entry) => entry !== undefined);
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, keep(entry)]));
}
