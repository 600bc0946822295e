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
    const isNewest = number > (outdated.get(id) ?? 0) || !getWorkspaces().details.has(id);
    if (!account.aborted && isNewest) {
      outdated.set(id, number);
      applyDetail(detail);
    }
    return detail;
  } catch (error) {
    if (isNotFound(error) && !account.aborted) applyRemoved(id);
    throw error;
  }
}

/** For where nobody waits for it. */
export const reloadWorkspace = (id: string) => void loadWorkspace(id).catch(() => {});

export async function loadSuggestion(sessionId: string): Promise<void> {
  const account = accountSignal();
  if (account.aborted) return;
  const suggestions = await ostrel.workspaceSuggestions(sessionId).catch(() => []);
  const suggestion = suggestions.find((one) => one.sessionId === sessionId);
  if (suggestion && !account.aborted) holdSuggestion(suggestion);
}
