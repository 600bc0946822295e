import { spokenWords } from '@ruvo/client/transcript/spoken-words';
import type { Turn } from '@ruvo/client/transcript/turns';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { useFollowUp } from '#/design/overlays/useFollowUp';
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
          description="Later messages in this chat will be replaced."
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
            onClose();
            copyText(words).catch(() => {});
          }}
        />
      ) : null}
    </Sheet>
  );
}
