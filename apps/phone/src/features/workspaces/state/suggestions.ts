import type { WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import { forAccount } from '#/state/account/for-account';
import { isNetworkError } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { refreshSessions } from '#/state/lifecycle/account-loads';
import { asSessionWorkspace } from './workspace-lists';
import { loadWorkspace, loadWorkspaces } from './workspace-loads';
import { applyAssignment, applyDetail, dropSuggestion, labelOf, startList } from './workspaces-store';

/** Puts the chat where the server would. */
export async function acceptSuggestion(sessionId: string): Promise<WorkspaceDetail> {
  const detail = await forAccount(() => ostrel.acceptWorkspaceSuggestion(sessionId)).catch((error) => {
    // The server has told where the chat is now, and only its answer got lost.
    const label = isNetworkError(error) && labelOf(sessionId);
    if (label) return forAccount(() => loadWorkspace(label.id));
    throw error;
  });
  startList();
  applyDetail(detail);
  applyAssignment(sessionId, asSessionWorkspace(detail));
  void loadWorkspaces();
  // Others may have come along.
  void refreshSessions();
  return detail;
}

export function dismissSuggestion(sessionId: string) {
  dropSuggestion(sessionId);
  void ostrel.dismissWorkspaceSuggestion(sessionId).catch(() => {});
}
