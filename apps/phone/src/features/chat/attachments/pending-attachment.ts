import { attachProblem, type UploadItem } from '@ruvo/client/files/attach-rules';
import type { ContentMismatch } from '@ruvo/client/files/content-kind';
import { fileKindOf } from '@ruvo/client/files/file-kinds';
import { unmarkedName } from '@ruvo/protocol/files/unmarked-name';
import { trf } from '#/i18n/lookup';
import { localSize } from '#/platform/local-file';
import type { PickedFile } from '#/platform/picked-file';
import type { StoredFile } from '#/state/outbox/outbox-rules';

/** A file that goes with the next message, from the moment it was chosen. */
export interface PendingAttachment extends UploadItem {
  /** Unique in the whole app. */
  key: string;
  /** Where it lies on this device; empty when it is only on the server. */
  uri: string;
  name: string;
  mime: string;
  kind: string;
  /** Why it can't go, in the reader's language. */
  error?: string;
  /** What it waits for before it can go up. */
  waits?: 'In line' | 'Waking…';
  /** It isn't what its name says. */
  warning?: ContentMismatch;
  blob?: Blob;
  /** The server's record, once it is there. */
  info?: StoredFile;
}

let count = 0;

export function pickedAttachment({ uri, name, size, mime = '', blob }: PickedFile): PendingAttachment {
  const file = { name: unmarkedName(name) || 'file', size: size || blob?.size || localSize(uri) };
  const error = attachProblem(file, trf) ?? undefined;
  return {
    ...file,
    key: `att${++count}`,
    uri,
    mime,
    kind: fileKindOf(file.name, mime),
    status: error ? 'error' : 'uploading',
    sent: 0,
    ...(error && { error }),
    ...(blob && { blob }),
  };
}

export const storedAttachment = (info: StoredFile): PendingAttachment => ({
  key: `att ${info.id}`,
  uri: info.local ?? '',
  name: info.name,
  size: info.size,
  mime: info.mime,
  kind: info.kind,
  status: 'done',
  sent: info.size,
  info,
});

/**
 * What a composer shows. The draft has the last word on finished files, since another tab may have sent or removed them; what
 * was added here also knows its place in the row and its picture.
 */
export function attachmentsIn(
  files: readonly StoredFile[],
  added: readonly PendingAttachment[] = [],
): PendingAttachment[] {
  const drafted = new Set(files.map(({ id }) => id));
  const here = added.filter(({ info }) => !info || drafted.has(info.id));
  const shown = new Set(here.map(({ info }) => info?.id));
  return [...files.filter(({ id }) => !shown.has(id)).map(storedAttachment), ...here];
}
