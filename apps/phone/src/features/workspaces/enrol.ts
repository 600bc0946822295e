/*
 * Ties the workspace state to the account: the records are enrolled, four account events go to
 * their handlers, and sign-out clears the moves, news and suggestions held in memory. The arrow
 * functions read the imported bindings when they are called, not while enrolling.
 */
import { enrolRecords } from '#/state/records/enrol-records';
import { onAccountEvent, onSignOut } from '#/state/registries';
import { forgetMoves } from './state/chat-moves';
import { resetSuggestions } from './state/suggestions';
import { forgetNews, onAssigned, onDeleted, onSuggested, onUpdated } from './state/workspace-events';
import { workspaces } from './state/workspaces';

export function enrolWorkspaces() {
  // They count their chats.
  enrolRecords(() => workspaces, ['session.workspace']);
  onAccountEvent('workspace.updated', (body) => onUpdated(body));
  onAccountEvent('workspace.deleted', (body) => onDeleted(body));
  onAccountEvent('session.workspace', (body) => onAssigned(body));
  onAccountEvent('workspace.suggestion', (body) => onSuggested(body));
  onSignOut(function forgetWorkspaces() {
    forgetMoves();
    forgetNews();
    resetSuggestions();
  });
}
