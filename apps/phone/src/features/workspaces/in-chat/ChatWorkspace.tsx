/*
 * Decides whether an open chat shows a chip for its workspace, and opens the sheet behind it. The
 * chat's view gives the session id, the account store gives the row for that id, and the row's
 * workspace feeds both chip and sheet.
 */
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { useEffect, useState } from 'react';
import type { OpenChat } from '#/features/chat/chat-slots';
import { ChatWorkspaceSheet } from '#/features/workspaces/sheets/ChatWorkspaceSheet';
import { learnOldLabels } from '#/features/workspaces/state/old-labels';
import { isLabelUnknown } from '#/features/workspaces/state/workspace-lists';
import { workspaces } from '#/features/workspaces/state/workspaces';
import { useStore } from '#/state/account/account-store';
import { findSession } from '#/state/chats/chat-list';
import { useSelected } from '#/state/useSelected';
import { WorkspaceChip } from './WorkspaceChip';

/** Whether a chat's header has anything to say of workspaces. */
export function useHasWorkspace(row: Pick<SessionRow, 'workspace'> | undefined): boolean {
  // Archived workspaces do not count here, but a chat that carries a workspace still shows it when
  // no unarchived one is left.
  const hasAny = workspaces.use(({ rows }) => [...rows.values()].some(({ archived }) => !archived));
  return hasAny || Boolean(row?.workspace);
}

/** Names the workspace of an open chat, and leads to what can be done about it. */
export function ChatWorkspace({ chat }: { chat: OpenChat }) {
  const id = useSelected(chat.view, (state) => state.sessionId);
  const row = useStore(({ sessions }) => findSession(sessions, id ?? ''));
  // The check needs the row's position in the list as well as the row, so both are read from the
  // same sessions.
  const isUnknown = useStore(
    ({ sessions }) => row !== undefined && isLabelUnknown(row, sessions.indexOf(row)),
  );
  const workspace = row?.workspace ?? null;
  const isShown = useHasWorkspace({ workspace });
  const [open, setOpen] = useState(false);
  useEffect(() => {
    if (isUnknown) void learnOldLabels();
  }, [isUnknown]);
  // While the label is unknown nothing is drawn, as a null workspace would offer to add a chat
  // that may already be in one.
  if (!id || !isShown || isUnknown) return null;
  return (
    <>
      <WorkspaceChip workspace={workspace} open={open} onPress={() => setOpen(true)} />
      <ChatWorkspaceSheet open={open} onClose={() => setOpen(false)} chat={{ id, workspace }} />
    </>
  );
}
