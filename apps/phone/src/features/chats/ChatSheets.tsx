/*
 * Offers what can be done to a chat from its row: rename, move to a workspace and delete. The
 * parent holds which sheet is open, and choosing an option asks it for the next one or leads to
 * the question about deleting. Rename and delete pass the chat through listed first, so that one
 * known only from a search is in the local list before it is changed.
 */
import { isNetworkError } from '@ruvo/client/calls/errors';
import type { FoundSession } from '@ruvo/client/chats/merge-search';
import { cleanTitle, sessionEditError } from '@ruvo/client/chats/session-rows';
import { confirm } from '#/design/overlays/dialog';
import { RenameSheet } from '#/design/overlays/RenameSheet';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { useFollowUp } from '#/design/overlays/useFollowUp';
import { useLast } from '#/design/overlays/useLast';
import { verbatim } from '#/design/text/verbatim';
import { linksStay } from '#/features/files/sharing/links-stay';
import { doOrTell } from '#/features/shared/do-or-tell';
import { MoveToWorkspaceSheet } from '#/features/workspaces/sheets/MoveToWorkspaceSheet';
import { workspaces } from '#/features/workspaces/state/workspaces';
import { chatTitle } from '#/i18n/chat-name';
import { DELETE_CHAT } from '#/i18n/examples';
import { sentences } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { getState } from '#/state/account/account-store';
import { deleteChat, findSession, renameChat, upsertSession } from '#/state/chats/chat-list';
import { useChatRow } from '#/state/chats/useChatRow';
import { friendly } from '#/state/connection/friendly';

const TITLE_MAX = 120;

/** The sheet that is open for a chat. */
export interface OpenSheet {
  sheet: 'options' | 'rename' | 'move';
  /**
   * The chat as it was when the sheet was opened. The list's own entry is preferred to it while
   * drawing.
   */
  row: FoundSession;
}

interface ChatSheetsProps {
  open: OpenSheet | null;
  onOpen: (next: OpenSheet | null) => void;
}

/** All that can be done to a chat from its row. */
export function ChatSheets({ open, onOpen }: ChatSheetsProps) {
  const { follow, onGone } = useFollowUp();
  // Closing sets open to null, but the sheets still need a chat to show while they go, so the last
  // row is kept.
  const opened = useLast(open?.row);
  // Takes the chat from the list, so that a new title shows at once, and falls back on the opened
  // row for one that only a search found.
  const row = useChatRow(opened?.id) ?? opened;
  const close = () => onOpen(null);
  // Nothing has been opened yet. The hooks stand above this return because they must run on every
  // render.
  if (!row) return null;
  // Wraps an option's act: it is handed to useFollowUp before the options close, and that hook's
  // onGone goes to the options sheet.
  const then = (act: () => void) => () => {
    follow(act);
    close();
  };
  return (
    <>
      <Sheet
        open={open?.sheet === 'options'}
        onClose={close}
        onGone={onGone}
        title={verbatim(chatTitle(row))}
      >
        <SheetOption
          icon="pencil-outline"
          label="Rename"
          onPress={then(() => onOpen({ sheet: 'rename', row }))}
        />
        <SheetOption
          icon="folder-outline"
          label="Move to workspace"
          onPress={then(() => onOpen({ sheet: 'move', row }))}
        />
        <SheetOption
          icon="trash-outline"
          tone="danger"
          label="Delete"
          onPress={then(() => void askToDelete(row))}
        />
      </Sheet>
      <RenameSheet
        open={open?.sheet === 'rename'}
        title="Rename chat"
        placeholder="Chat name"
        name={row.title ?? ''}
        maxLength={TITLE_MAX}
        onRename={async (text) => {
          const title = cleanTitle(text);
          // A title with nothing left after cleaning is not sent, and the chat keeps its name.
          if (title) await renameChat(listed(row), title);
        }}
        failureText={(error) => (isNetworkError(error) ? friendly(error) : sessionEditError(error, 'rename'))}
        onClose={close}
      />
      <MoveToWorkspaceSheet
        chat={open?.sheet === 'move' ? { id: row.id, workspace: row.workspace } : null}
        onClose={close}
      />
    </>
  );
}

/**
 * Shared by all callers, since askToDelete can be called from outside the sheets too.
 */
let isAsking = false;

export async function askToDelete(row: FoundSession) {
  // The question may take a moment to come.
  if (isAsking) return;
  // Set before the first await, so a second tap during the wait returns at once instead of
  // bringing a second question.
  isAsking = true;
  // Taken before the wait: if the signal is aborted by the time the links are known, the question
  // isn't asked.
  const account = accountSignal();
  const links = await linksStay();
  isAsking = false;
  if (account.aborted) return;
  const isSure = await confirm({
    title: 'Delete this chat?',
    message: verbatim(sentences(trf(DELETE_CHAT, { name: chatTitle(row) }), links)),
    action: 'Delete',
    destructive: true,
  });
  if (!isSure) return;
  const failed = "Couldn't delete the chat. Try again.";
  // Workspaces count their chats.
  if (await doOrTell("Couldn't delete", () => deleteChat(listed(row)), failed)) void workspaces.reload();
}

/** The list follows what is done to its own chats: one that only the server found joins it first. */
function listed({ snippet: _, ...row }: FoundSession): string {
  // An entry that the list already has is left alone, so the copy from a search can't overwrite
  // it. The snippet belongs to the search and is stripped before the row joins.
  if (!findSession(getState().sessions, row.id)) upsertSession(row);
  return row.id;
}
