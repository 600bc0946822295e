/*
 * Lets a chat be moved to a workspace that isn't archived, put into a new one, or taken out of its
 * own. The sheet is open while `chat` is set, and a chat's arrival reloads the list. As that list
 * can change under the finger, the options act through `press`, which is tied to the ids on offer.
 */
import type { SessionWorkspace } from '@ruvo/client/chats/session-rows';
import { useEffect, useState } from 'react';
import { MenuNote } from '#/design/overlays/menu-texts';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { useFollowUp } from '#/design/overlays/useFollowUp';
import { useLast } from '#/design/overlays/useLast';
import { useSeen } from '#/features/approvals/useSeen';
import { moveChat, takeOut } from '#/features/workspaces/move-chat';
import { useWorkspaces, workspaces } from '#/features/workspaces/state/workspaces';
import { NewWorkspaceSheet } from './NewWorkspaceSheet';
import { WorkspaceOption } from './WorkspaceOption';

/** The chat as the sheets about its workspace need it. */
export interface MovableChat {
  id: string;
  /**
   * Null and absent both mean that the chat is in no workspace: nothing is marked and Remove isn't
   * offered.
   */
  workspace?: SessionWorkspace | null;
}

interface MoveToWorkspaceSheetProps {
  /** The sheet is open while there is one. */
  chat: MovableChat | null;
  onClose: () => void;
}

export function MoveToWorkspaceSheet({ chat, onClose }: MoveToWorkspaceSheetProps) {
  const list = useWorkspaces();
  // A chat in an archived workspace finds no marked option here, but can still be removed from it.
  const offered = list.filter(({ archived }) => !archived);
  // The newest answer may bring others, or put them in another order.
  const press = useSeen(offered.map(({ id }) => id).join());
  const { isLoaded, failure } = workspaces.use((state) => state);
  // `chat` turns null as soon as the sheet is closed; the last one is kept so that the mark and
  // the Remove option don't vanish while it goes.
  const shown = useLast(chat);
  const { follow, onGone } = useFollowUp();
  // Holds the chat's id for the next sheet, since the parent has set `chat` to null by the time
  // that one opens.
  const [newFor, setNewFor] = useState<string | null>(null);
  const id = chat?.id;
  // It depends on the id and not on the chat object, so a new object for the same chat doesn't
  // reload again. Closing runs it with no id, which does nothing, and opening again reloads.
  useEffect(() => {
    if (id) void workspaces.reload();
  }, [id]);

  const current = shown?.workspace ?? null;
  return (
    <>
      <Sheet open={chat !== null} onClose={onClose} onGone={onGone} title="Move to workspace">
        {offered.map((workspace) => (
          <WorkspaceOption
            key={workspace.id}
            workspace={workspace}
            selected={workspace.id === current?.id}
            onPress={() =>
              press(() => {
                onClose();
                // Choosing the workspace that the chat is already in just closes the sheet.
                if (chat && workspace.id !== current?.id) void moveChat(chat.id, workspace);
              })
            }
          />
        ))}
        {isLoaded && list.length === 0 ? <MenuNote>No workspaces yet.</MenuNote> : null}
        {!isLoaded && failure ? <MenuNote>{failure}</MenuNote> : null}
        <SheetOption
          icon="add-circle-outline"
          label="New workspace…"
          onPress={() =>
            press(() => {
              if (chat) follow(() => setNewFor(chat.id));
              onClose();
            })
          }
        />
        {current ? (
          <SheetOption
            icon="remove-circle-outline"
            label="Remove from workspace"
            onPress={() =>
              press(() => {
                onClose();
                if (chat) void takeOut(chat.id, current.name);
              })
            }
          />
        ) : null}
      </Sheet>
      <NewWorkspaceSheet
        open={newFor !== null}
        sessionId={useLast(newFor) ?? undefined}
        onClose={() => setNewFor(null)}
      />
    </>
  );
}
