import type { WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import { accountSignal } from '#/state/account/account-signal';
import { newestWins } from '#/state/account/newest-wins';
import { friendly } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { isNotFound } from '#/state/outbox/outbox-delivery';
import {
  applyDetail,
  applyList,
  applyRemoved,
  changeState,
  getWorkspaces,
  holdSuggestion,
  toldList,
} from './workspaces-store';

/** Never fails: the state says why there is no list. */
export const loadWorkspaces = newestWins(async (signal) => {
  const before = toldList();
  try {
    const list = await ostrel.workspaces();
    if (signal.aborted) return;
    changeState({ failure: null });
    applyList(before, list);
  } catch (error) {
    if (!signal.aborted) changeState({ failure: friendly(error) });
  }
});

/** By workspace: what was asked for before this is older than what is known. */
const outdated = new Map<string, number>();
let asked = 0;

/** Something newer is known than what loads under way can bring. */
export function outdateLoads(id: string) {
  asked += 1;
  outdated.set(id, asked);
}

/** All of one workspace. One that the server no longer has is gone here, too. */
export async function loadWorkspace(id: string): Promise<WorkspaceDetail> {
  const account = accountSignal();
  asked += 1;
  const number = asked;
  try {
    const detail = await ostrel.workspace(id);
    if (account.aborted) return detail;
    if (number > (outdated.get(id) ?? 0)) {
      outdated.set(id, number);
      applyDetail(detail);
    } else if (!getWorkspaces().details.has(id)) {
      return loadWorkspace(id);
    }
    return detail;
  } catch (error) {
    if (isNotFound(error) && !account.aborted) removeWorkspace(id);
    throw error;
  }
}

/** The server has no such workspace any more. */
export function removeWorkspace(id: string) {
  outdateLoads(id);
  applyRemoved(id);
}

/** For where nobody waits for it. */
export const reloadWorkspace = (id: string) => void loadWorkspace(id).catch(() => {});

export async function loadSuggestion(sessionId: string): Promise<void> {
  const account = accountSignal();
  if (account.aborted) return;
  const held = () => getWorkspaces().suggestions.get(sessionId);
  const before = held();
  const suggestions = await ostrel.workspaceSuggestions(sessionId).catch(() => []);
  const suggestion = suggestions.find((one) => one.sessionId === sessionId);
  // What has been answered meanwhile isn't asked again.
  if (suggestion && !account.aborted && held() === before) holdSuggestion(suggestion);
}
