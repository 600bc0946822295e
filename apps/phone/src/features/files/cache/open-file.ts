/*
 * Brings a stored file to another app by way of its copy on this device: first its name and type,
 * then the copy, then the preview or the share sheet. `openFile` and `shareFile` let errors
 * through to their caller, while the two for links end in `doOrTell`, which tells people.
 */
import type { FileInfo } from '@ruvo/client/files/file-types';
import { unmarkedName } from '@ruvo/protocol/files/unmarked-name';
import { tap } from '#/design/buttons/haptic';
import { confirm } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { doOrTell } from '#/features/shared/do-or-tell';
import { previewFile } from '#/platform/preview-file';
import { shareLocalFile } from '#/platform/share-file';
import { cachedFile, fileMeta } from './file-cache';
import { findNamed, MAY_BE_NEWER, mayBeNewer } from './named-file';
import { ownName } from './own-name';

type Named = Pick<FileInfo, 'name' | 'mime'>;

/** Shows a file in whatever app can, and offers to share it where none can. */
export async function openFile(id: string, named?: Named): Promise<void> {
  const { name, mime } = named ?? (await fileMeta(id));
  // Stays outside the `try`, so that a failed download isn't taken for a missing app and followed
  // by the share sheet.
  const uri = await cachedFile(id, { name });
  try {
    await previewFile(uri, name, mime);
  } catch {
    await shareLocalFile(uri, name, mime);
  }
}

export async function shareFile(id: string, named?: Named): Promise<void> {
  const { name, mime } = named ?? (await fileMeta(id));
  await shareLocalFile(await cachedFile(id, { name }), name, mime);
}

/** For links in a text. */
export async function openStored(id: string, words: string, mime = ''): Promise<void> {
  const name = unmarkedName(words);
  // Words that don't end like a file name are only good for the notice. The real name and type are
  // then looked up.
  const open = () => openFile(id, ownName(name) ? { name, mime } : undefined);
  await doOrTell(verbatim(name), open, "Couldn't open this file.");
}

export async function openMediaPath(path: string, answer: string, answeredAt?: number): Promise<void> {
  tap();
  const open = async () => {
    const info = await findNamed(path, answer);
    // A file made 800 ms after the answer opens at once, one made 1500 ms after it asks first.
    // Saying no isn't an error, so no notice follows.
    const isMeant =
      !mayBeNewer(info, answeredAt) ||
      (await confirm({ title: verbatim(info.name), message: MAY_BE_NEWER, action: 'Open' }));
    if (isMeant) await openFile(info.id, info);
  };
  await doOrTell("Couldn't open the file", open, 'Something went wrong.');
}
