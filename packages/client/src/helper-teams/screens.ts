/*
 * Keeps track of who holds the screen of which computer, handing back the same state object when
 * an event changes nothing and a copy otherwise.
 */
import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import { str } from './read-values';
import type { Swarm } from './records';

/** A helper took the screen of a computer, or gave it back. */
export function applyScreen(state: Swarm, event: JsonRecord, now: number): Swarm {
  const [node, holder, holder_goal] = [str(event.node), str(event.holder), str(event.holder_goal)];
  const before = node && state.screens.get(node);
  if (!node || (!holder && !before)) return state;
  const screens = new Map(state.screens);
  if (!holder) {
    screens.delete(node);
    return { ...state, screens };
  }
  // A repeated event must not move `since`.
  if (before && before.holder === holder && before.holder_goal === holder_goal) return state;
  // `since` is in seconds, hence the division.
  screens.set(node, { node, holder, holder_goal, since: event.since ?? now / 1000 });
  return { ...state, screens };
}
