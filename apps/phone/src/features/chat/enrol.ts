import { onSignOut } from '#/state/registries';
import { setPendingContinue } from './continue-chat';
import { closeChats } from './engine/open-chats';

export function enrolChat() {
  onSignOut(closeChats);
  onSignOut(() => setPendingContinue(null));
}
