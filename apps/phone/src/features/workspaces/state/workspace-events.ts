// What the server's account events tell of workspaces. What is malformed is ignored.

import type { WorkspaceSuggestion } from '@ruvo/client/account/workspace-types';
import type { SessionWorkspace } from '@ruvo/client/chats/session-rows';
import { isPlainRecord, isText, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { debounced } from '#/state/debounced';
import { hearAssignment, labelOf } from './chat-moves';
import { isWhole } from './read-workspace';
import { holdSuggestion, noteAutoAdded } from './suggestions';
import { workspaces } from './workspaces';

const RELOAD_WAIT_MS = 400;
/** Of those that were opened, there is more to tell than events do. */
const changed = new Set<string>();
/** News comes in bursts, and one load serves them all. */
const lookSoon = debounced(RELOAD_WAIT_MS, () => {
  for (const id of changed) workspaces.hearOf(id);
  changed.clear();
});

/**
 * Only a workspace that isn't known whole takes the event's summary directly. For one with a
 * brief, just the id is noted, and a repeated id counts once until the delayed look.
 */
export function onUpdated(body: unknown) {
  const { workspace } = recordOf(body);
  const known = workspaces.find(String(recordOf(workspace).id));
  if (!known || !isWhole(known)) return workspaces.hear(workspace);
  changed.add(known.id);
  lookSoon();
}

export function onDeleted(body: unknown) {
  const { workspaceId } = recordOf(body);
  if (isText(workspaceId)) workspaces.hearGone(workspaceId);
}

export function onAssigned(body: unknown) {
  const { sessionId, workspace } = recordOf(body);
  if (!isText(sessionId)) return;
  const label = isPlainRecord(workspace) ? (workspace as unknown as SessionWorkspace) : null;
  // Has to be read before the assignment is heard, which can replace the label: afterwards this
  // could already be the new id, and the note below would be skipped.
  const from = labelOf(sessionId)?.id ?? null;
  hearAssignment(sessionId, label);
  // A move from a to b that wasn't made by 'user' is noted; one from a to a, or out of any
  // workspace, isn't.
  if (label && label.id !== from && label.addedBy !== 'user') {
    noteAutoAdded({ sessionId, workspace: label, from, at: clock.elapsed() });
  }
}

export function onSuggested(body: unknown) {
  const { suggestion } = recordOf(body);
  if (isText(recordOf(suggestion).sessionId)) holdSuggestion(suggestion as WorkspaceSuggestion);
}

/**
 * Drops the waiting look together with the ids gathered for it, so neither carries over into what
 * comes next.
 */
export function forgetNews() {
  lookSoon.cancel();
  changed.clear();
}
