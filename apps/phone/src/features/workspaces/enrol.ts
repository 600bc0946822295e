import { onAccountEvent, onFirstLoad, onResync, onSignOut } from '#/state/registries';
import { forgetMoves } from './state/chat-moves';
import { forgetBegun } from './state/new-in-workspaces';
import { onWorkspaceFrame, WS_KINDS } from './state/workspace-events';
import { loadWorkspaces } from './state/workspace-loads';
import { resetWorkspaces } from './state/workspaces-store';

export function enrolWorkspaces() {
  onFirstLoad(() => loadWorkspaces());
  onResync(() => loadWorkspaces());
  onAccountEvent(WS_KINDS, (body, kind) => onWorkspaceFrame(kind, body));
  onSignOut(function workspaces() {
    forgetMoves();
    forgetBegun();
    resetWorkspaces();
  });
}
