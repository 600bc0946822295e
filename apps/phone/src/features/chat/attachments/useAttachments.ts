import { useMemo } from 'react';
import { useStore } from 'zustand';
import type { PickedFile } from '#/platform/picked-file';
import { useDraftFiles } from '#/state/outbox/drafts';
import type { StoredFile } from '#/state/outbox/outbox-rules';
import { attachmentsIn, type PendingAttachment } from './pending-attachment';
import './cut-off-uploads';
import { addPicked, addStored, removeAttachment, retryUpload, takeAttachments, uploads } from './uploads';

export interface Attachments {
  items: PendingAttachment[];
  /** Uploads start at once. */
  add(files: PickedFile[]): void;
  addUploaded(files: readonly StoredFile[]): void;
  /** Ends its upload, too. */
  remove(key: string): void;
  retry(key: string): void;
  /** Hands out what is finished, for a message. Send the draft in the same breath: the files leave it with its text. */
  take(): StoredFile[];
}

/**
 * The files that stand in a composer. They belong to a draft, as its text does: uploads go on while the chat isn't on
 * screen, and what is finished is still there after a restart.
 */
export function useAttachments(draft: string): Attachments {
  const files = useDraftFiles(draft);
  const added = useStore(uploads, (all) => all.get(draft));
  const items = useMemo(() => attachmentsIn(files, added), [files, added]);
  const actions = useMemo(
    () => ({
      add: (picked: PickedFile[]) => addPicked(draft, picked),
      addUploaded: (stored: readonly StoredFile[]) => addStored(draft, stored),
      remove: (key: string) => removeAttachment(draft, key),
      retry: retryUpload,
      take: () => takeAttachments(draft),
    }),
    [draft],
  );
  return { items, ...actions };
}
