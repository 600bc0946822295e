// What the device may keep of a conversation: the words, but no secret that was typed into a page, and no
// pictures, which would fill the little room that a cache has.

import { keepable } from './keepable';
import type { Turn } from './turns';
import { secretsIn } from './typed-secrets';

/** All turns that are written to the device must pass through here. */
export function turnsForCache(turns: Turn[]): Turn[] {
  // A page stays open from one turn to the next, so a secret may show up in any of them.
  const secrets = secretsIn(turns.flatMap(({ steps }) => steps));
  return turns.map((turn) => {
    const { steps, approvals } = turn;
    if (steps.length === 0 && !approvals) return turn;
    // What was to be typed may have needed an approval first, which names it.
    return { ...turn, ...keepable({ steps, approvals }, secrets) };
  });
}
