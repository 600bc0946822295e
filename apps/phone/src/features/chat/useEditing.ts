import { spokenWords } from '@ruvo/client/transcript/spoken-words';
import type { Turn } from '@ruvo/client/transcript/turns';
import { useCallback, useState } from 'react';
import { confirmDiscard } from '#/design/overlays/dialog';
import {
  draftFiles,
  draftKey,
  draftText,
  editKey,
  giveDraft,
  useDraftCheck,
  useEditedId,
  writeDraft,
} from '#/state/outbox/drafts';
import type { StoredFile } from '#/state/outbox/outbox-rules';
import { takeAttachments } from './attachments/uploads';
import { filesOf } from './engine/message-turn';

const turnOf = (id: string | null, turns: Turn[]) =>
  turns.find((turn) => turn.id === id || turn.storedId === id);

const namesOf = (files: readonly StoredFile[]) => files.map(({ name }) => name).join('/');

/**
 * The sent message that its writer is changing, if any. What they make of it stands in a draft of its own, where it outlives
 * the screen, and the chat's draft waits meanwhile.
 */
export function useEditing(address: string | null) {
  const chat = draftKey(address);
  const [editing, setEditing] = useState<{ chat: string; id: string }>();
  /** From an earlier start, or because it couldn't be sent. */
  const left = useEditedId(chat);
  /** What else stood in the field when the edit was sent. */
  const [beside, setBeside] = useState<{ chat: string; text: string }>();
  const isOther = useCallback(
    (text: string) => text !== '' && beside?.chat === chat && text !== beside.text,
    [beside, chat],
  );
  const isWriting = useDraftCheck(chat, isOther);
  const isKnown = editing?.chat === chat;
  // It goes on while the field is empty. Whoever writes something else by now finishes that first.
  if (left && !isKnown && !isWriting) setEditing({ chat, id: left });
  const id = isKnown ? editing.id : null;
  const key = id === null ? chat : editKey(chat, id);
  /** What is still being chosen for the edit comes into the chat's draft. */
  const leave = () => id !== null && giveDraft({ from: key, to: chat });
  const forget = () => {
    takeAttachments(key);
    writeDraft(key, '', []);
    leave();
  };
  return {
    /** Where what is written now is kept. */
    key,
    isEditing: id !== null,
    async begin(turn: Turn, turns: Turn[]) {
      // The server's id is the one that stays.
      const next = turn.storedId ?? turn.id;
      const edit = editKey(chat, next);
      if (id !== null && id !== next) {
        const before = turnOf(id, turns);
        const isSame =
          draftText(key) === spokenWords(before?.text ?? '').words &&
          namesOf(draftFiles(key)) === namesOf(before ? filesOf(before) : []);
        if (!isSame && !(await confirmDiscard())) return;
        forget();
      }
      if (!draftText(edit)) writeDraft(edit, spokenWords(turn.text).words, filesOf(turn));
      setEditing({ chat, id: next });
    },
    /** Goes back to the chat's own draft. Returns the id of the turn that it was, or null. */
    end(turns: Turn[]): string | null {
      leave();
      setBeside({ chat, text: draftText(chat) });
      setEditing(undefined);
      return turnOf(id, turns)?.id ?? id;
    },
    giveUp() {
      forget();
      setEditing(undefined);
    },
  };
}
