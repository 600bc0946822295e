import type { FileInfo } from '@ruvo/client/files/file-types';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { tap } from '#/design/buttons/haptic';
import { notice } from '#/design/overlays/dialog';
import { verbatim, type Words } from '#/design/text/verbatim';
import { previewFile } from '#/platform/preview-file';
import { shareLocalFile } from '#/platform/share-file';
import { friendly, writtenMessage } from '#/state/connection/friendly';
import { isNetworkError } from '#/state/connection/online';
import { cachedFile, fileMeta, resolveMedia } from './file-cache';
import { ownName } from './own-name';

type Named = Pick<FileInfo, 'name' | 'mime'>;

/** Shows a file in whatever app can, and offers to share it where none can. */
export async function openFile(id: string, named?: Named): Promise<void> {
  const { name, mime } = named ?? (await fileMeta(id));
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

/** Says why something about a file failed, unless its account has ended meanwhile. */
export async function tellFailure(title: Words, error: unknown, otherwise: string): Promise<void> {
  if (recordOf(error).name === 'AbortError') return;
  await notice(title, isNetworkError(error) ? friendly(error) : (writtenMessage(error) ?? otherwise));
}

/** For links in a text. */
export async function openStored(id: string, name: string, mime = ''): Promise<void> {
  try {
    await openFile(id, ownName(name) ? { name, mime } : undefined);
  } catch (error) {
    await tellFailure(verbatim(name), error, "Couldn't open this file.");
  }
}

export async function openMediaPath(path: string): Promise<void> {
  tap();
  try {
    const info = await resolveMedia(path);
    await openFile(info.id, info);
  } catch (error) {
    await tellFailure("Couldn't open the file", error, 'Something went wrong.');
  }
}
