import { chatSlots } from '#/features/chat/chat-slots';
import { ChatWorkspace, useHasWorkspace } from './in-chat/ChatWorkspace';
import { WorkspaceNotices } from './in-chat/WorkspaceNotices';

/** Shows a chat's workspace in the chat. */
export function fillWorkspaceSlots() {
  // Each is read when it is first drawn.
  chatSlots.Workspace = (props) => <ChatWorkspace {...props} />;
  chatSlots.useHasWorkspace = (row) => useHasWorkspace(row);
  chatSlots.WorkspaceNotices = (props) => <WorkspaceNotices {...props} />;
}
