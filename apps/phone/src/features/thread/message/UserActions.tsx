/*
 * Offers to edit, branch from or copy a sent message, in a sheet that the caller opens and closes.
 * Edit and branch need their handlers, and edit and copy need words in the message. Choosing edit
 * or branch first leaves the act with the follow-up hook and then asks for the sheet to close. The
 * note under Edit is put together from the file changes since this message and from what is known
 * about links.
 */
import type { ChangeRecord } from '@ruvo/client/transcript/file-changes';
import { spokenWords } from '@ruvo/client/transcript/spoken-words';
import type { Turn } from '@ruvo/client/transcript/turns';
import { use, useEffect, useState } from 'react';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { useFollowUp } from '#/design/overlays/useFollowUp';
import { verbatim, type Words } from '#/design/text/verbatim';
import { linksStay } from '#/features/files/sharing/links-stay';
import { ChangesContext } from '#/features/thread/changes/ChangesProvider';
import { sentences } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { copyText } from '#/platform/clipboard';

interface UserActionsProps {
  t: Turn;
  open: boolean;
  onClose: () => void;
  onEdit?: (turn: Turn) => void;
  onBranch?: (turn: Turn) => void;
}

/** What can be done with a message that was sent. */
export function UserActions({ t, open, onClose, onEdit, onBranch }: UserActionsProps) {
  const { words } = spokenWords(t.text);
  const { follow, onGone } = useFollowUp();
  const changes = use(ChangesContext);
  // A boolean, so that the effect below doesn't run again for each new handler or text. It is the
  // same condition under which Edit is shown.
  const canEdit = Boolean(onEdit && words);
  const [links, setLinks] = useState('');
  // Asked anew at each opening; until the answer comes, the note is drawn with what was there
  // before.
  useEffect(() => {
    if (open && canEdit) void linksStay().then(setLinks);
  }, [open, canEdit]);
  const closeThen = (act: (turn: Turn) => void) => () => {
    follow(() => act(t));
    onClose();
  };
  return (
    <Sheet open={open} onClose={onClose} onGone={onGone} title="Your message">
      {onEdit && words ? (
        <SheetOption
          icon="pencil-outline"
          label="Edit"
          description={editNote(changes?.since(t.id) ?? [], links)}
          onPress={closeThen(onEdit)}
        />
      ) : null}
      {onBranch ? (
        <SheetOption
          icon="git-branch-outline"
          label="Branch from here"
          description="Start a new chat from this message"
          onPress={closeThen(onBranch)}
        />
      ) : null}
      {words ? (
        <SheetOption
          icon="copy-outline"
          label="Copy"
          onPress={() => {
            // Copying needs no follow-up: the sheet is told to close first, and a copy that fails
            // is passed over in silence.
            onClose();
            copyText(words).catch(() => {});
          }}
        />
      ) : null}
    </Sheet>
  );
}

/** What an edit does: it takes the way back from changed files along with the answers, and leaves the files and their links. */
function editNote(changes: ChangeRecord[], links: string): Words {
  const applied = changes.filter(({ state, files }) => state === 'applied' && files.length > 0);
  // One applied change that can be undone is enough for the longer advice. If none can be, the
  // files are only said to stay; with no applied change this is false.
  const files = applied.some(({ undoable }) => undoable)
    ? tr('Changed files stay: undo them first.')
    : applied.length > 0 && tr('Changed files stay.');
  return verbatim(sentences(tr('Later messages in this chat will be replaced.'), files, links));
}
