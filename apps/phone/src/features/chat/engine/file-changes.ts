// The files that the chat's runs have changed, as the server tells.

import type { ChangeRecord } from '@ruvo/client/transcript/file-changes';
import type { TurnedChanges } from '#/features/thread/changes/change-work';
import { keepSame } from '#/state/keep-same';
import type { ChatCore } from './chat-core';
import type { ChatState } from './chat-state';

/**
 * `askedAt`: answers may come in another order. No answer at all counts as an empty one, and what a run has changed stays
 * on record: an empty one tells nothing.
 */
export const toldChanges = (state: ChatState, changes: ChangeRecord[], askedAt: number): ChatState =>
  changes.length === 0 || askedAt < state.changesAskedAt
    ? state
    : { ...state, changes: keepSame(state.changes, changes), changesAskedAt: askedAt };

/** `turned` shows at once, and even if the server can't be asked now. */
export async function refreshChanges(core: ChatCore, turned?: TurnedChanges) {
  const { sessionId, changes: known } = core.state;
  if (core.closed || !sessionId) return;
  const askedAt = core.host.clock.elapsed();
  if (turned) {
    const { ids, state: to } = turned;
    const next = known.map((record) => (ids.includes(record.id) ? { ...record, state: to } : record));
    core.change((state) => toldChanges(state, next, askedAt));
  }
  const changes = await core.host.client.sessionChanges(sessionId);
  core.change((state) => toldChanges(state, changes, askedAt));
}
