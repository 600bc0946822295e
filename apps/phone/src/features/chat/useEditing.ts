import { spokenWords } from '@ruvo/client/transcript/spoken-words';
import type { Turn } from '@ruvo/client/transcript/turns';
import { confirmDiscard } from '#/design/overlays/dialog';
import {
  beginEdit,
  draftFiles,
  draftText,
  editKey,
  endEdit,
  useEditedId,
  writeDraft,
} from '#/state/outbox/drafts';
import type { StoredFile } from '#/state/outbox/outbox-rules';
import { takeAttachments } from './attachments/uploads';
import { filesOf } from './engine/message-turn';

const turnOf = (id: string, turns: Turn[]) => turns.find((turn) => turn.id === id || turn.storedId === id);

const namesOf = (files: readonly StoredFile[]) => files.map(({ name }) => name).join('/');

/**
 * The sent message that its writer is changing, if any. What they make of it stands in a draft of its own, and the chat's
 * draft waits meanwhile. All screens that show the chat are in the same edit.
 */
export function useEditing(chat: string) {
  const id = useEditedId(chat);
  const key = id ? editKey(chat, id) : chat;
  const giveUp = () => {
    if (!id) return;
    takeAttachments(key);
    writeDraft(key, '', []);
    endEdit(chat, id);
  };
  return {
    /** Where what is written now is kept. */
    key,
    isEditing: id !== undefined,
    async begin(turn: Turn, turns: Turn[]) {
      // The server's id is the one that stays.
      const next = turn.storedId ?? turn.id;
      if (id && id !== next) {
        const before = turnOf(id, turns);
        const isSame =
          draftText(key) === spokenWords(before?.text ?? '').words &&
          namesOf(draftFiles(key)) === namesOf(before ? filesOf(before) : []);
        if (!isSame && !(await confirmDiscard())) return;
        giveUp();
      }
      beginEdit(chat, next, { text: spokenWords(turn.text).words, files: filesOf(turn) });
    },
    /** Goes back to the chat's own draft. Returns the id of the turn that it was, or null. */
    end(turns: Turn[]): string | null {
      if (!id) return null;
      endEdit(chat, id);
      return turnOf(id, turns)?.id ?? id;
    },
    giveUp,
  };
}
