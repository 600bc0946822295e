/*
 * Offers what can be done about one chat's workspace: open it, move the chat, start a new
 * workspace, or take the chat out. A chat without a workspace gets only the choice of one and the
 * new one. Opening and the two further sheets wait in useFollowUp until this sheet has gone, and
 * `next` says which of those sheets is open.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { useFollowUp } from '#/design/overlays/useFollowUp';
import { useLast } from '#/design/overlays/useLast';
import { verbatim } from '#/design/text/verbatim';
import { takeOut } from '#/features/workspaces/move-chat';
import { wsTitle } from '#/features/workspaces/state/workspace-lists';
import { type MovableChat, MoveToWorkspaceSheet } from './MoveToWorkspaceSheet';
import { NewWorkspaceSheet } from './NewWorkspaceSheet';

interface ChatWorkspaceSheetProps {
  open: boolean;
  onClose: () => void;
  chat: MovableChat;
}

/** What can be done about a chat's workspace, from within the chat. */
export function ChatWorkspaceSheet({ open, onClose, chat }: ChatWorkspaceSheetProps) {
  // The further sheets are siblings of the first one, so they can open while `open` is already
  // false.
  const [next, setNext] = useState<'move' | 'new' | null>(null);
  const { follow, onGone } = useFollowUp();
  // Its title stays as it was until it is out of sight.
  const workspace = useLast(open ? chat : null)?.workspace;
  // follow comes before onClose, so that the act is registered by the time the sheet reports that
  // it has gone.
  const then = (act: () => void) => () => {
    follow(act);
    onClose();
  };
  return (
    <>
      <Sheet
        open={open}
        onClose={onClose}
        onGone={onGone}
        title={workspace ? verbatim(wsTitle(workspace)) : 'Add to workspace'}
      >
        {workspace ? (
          <SheetOption
            icon="folder-open-outline"
            label="Open workspace"
            onPress={then(() => router.navigate(`/w/${workspace.id}`))}
          />
        ) : null}
        <SheetOption
          icon="swap-horizontal-outline"
          label={workspace ? 'Move to another workspace' : 'Choose a workspace'}
          onPress={then(() => setNext('move'))}
        />
        <SheetOption icon="add-circle-outline" label="New workspace" onPress={then(() => setNext('new'))} />
        {workspace ? (
          <SheetOption
            icon="remove-circle-outline"
            label="Remove from workspace"
            onPress={() => {
              // No other sheet of this component comes next, so this doesn't go through follow:
              // the sheet closes and the removal runs at once. The name comes from the workspace
              // held for the title.
              onClose();
              void takeOut(chat.id, workspace.name);
            }}
          />
        ) : null}
      </Sheet>
      <MoveToWorkspaceSheet chat={next === 'move' ? chat : null} onClose={() => setNext(null)} />
      <NewWorkspaceSheet open={next === 'new'} sessionId={chat.id} onClose={() => setNext(null)} />
    </>
  );
}
