import { useLeaveGone } from '#/design/headers/useLeaveGone';
import { choose } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { doOrTell } from '#/features/shared/do-or-tell';
import { useRecord } from '#/features/shared/useRecord';
import { LISTED_MAX } from '#/features/workspaces/state/workspace-lists';
import {
  forgetWrittenFor,
  isDeletedHere,
  workspaces,
  writtenFor,
} from '#/features/workspaces/state/workspaces';
import { copyText } from '#/platform/clipboard';
import { ostrel } from '#/state/connection/ostrel';

/** What somebody was writing there has no place any more: they can take it with them. */
async function handOverWritten(id: string) {
  const text = writtenFor(id);
  if (!text || isDeletedHere(id)) return;
  const chosen = await choose({
    title: 'This was deleted elsewhere.',
    message: verbatim(text),
    choices: [
      { id: 'discard', label: 'Discard', style: 'destructive' },
      { id: 'copy', label: 'Copy' },
    ],
  });
  const isCopied = chosen === 'copy' && (await doOrTell('Something went wrong', () => copyText(text)));
  if (isCopied || chosen === 'discard') forgetWrittenFor(id);
}

/** The workspace of a screen, which leaves once there is none. */
export function useWorkspace(id: string) {
  const workspace = workspaces.useRow(id);
  const { data, error, reload } = useRecord(async () => {
    await workspaces.reloadOne(id);
    return workspaces.find(id) ? ostrel.controlSessions(LISTED_MAX, undefined, id) : [];
  });
  useLeaveGone(data !== null && !workspace, '/sessions', () => void handOverWritten(id));
  return {
    workspace,
    /** Its chats, also those that the account's own list doesn't reach. */
    rows: data ?? [],
    /** Why it couldn't be loaded. */
    failure: error,
    load: reload,
  };
}
