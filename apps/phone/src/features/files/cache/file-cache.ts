// What this device knows of stored files, and its copies of them. Views, other apps and the share sheet get a copy's own
// address, so that nothing else needs the account's token, or keeps the file.

import { abortError } from '@ruvo/client/calls/abort-error';
import { cacheName } from '@ruvo/client/files/cache-name';
import type { FileInfo } from '@ruvo/client/files/file-types';
import { unmarkedName } from '@ruvo/protocol/files/unmarked-name';
import { deleteCopies, download, findCopy } from '#/platform/stored-copies';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { withToken } from '#/state/connection/with-token';
import { forgetNamed } from '#/state/named-files';
import { Lookups } from './lookups';

/** Never the name of a file: those don't begin with a full stop. */
const THUMB = '.thumb.webp';

const infos = new Lookups<FileInfo>();
const infosByPath = new Lookups<FileInfo>();
const copies = new Lookups<string>();

const unmarked = (info: FileInfo): FileInfo => ({ ...info, name: unmarkedName(info.name) });

export const knownMeta = infos.known;
export const fileMeta = (id: string): Promise<FileInfo> =>
  infos.get(id, async () => unmarked(await ostrel.fileMeta(id)));

export const knownMedia = (path: string, answer: string) => infosByPath.known(answer + path);
/** The stored file behind a path on the assistant's machine. Another answer may mean another file by it. */
export const resolveMedia = (path: string, answer = ''): Promise<FileInfo> =>
  infosByPath.get(answer + path, async () => {
    const signal = accountSignal();
    const info = unmarked(await ostrel.resolveFile(path));
    if (!signal.aborted) infos.put(info.id, info);
    return info;
  });

interface CopyOptions {
  /** The small picture of the file instead of the file. */
  thumb?: boolean;
  /** The file's name, if known: otherwise it is looked up. */
  name?: string;
}

const keyOf = (id: string, thumb = false) => (thumb ? `${id}:thumb` : id);

export const knownFile = (id: string, thumb?: boolean) => copies.known(keyOf(id, thumb));

/** The address of the copy on this device, which is made if there is none. */
export const cachedFile = (id: string, { thumb, name }: CopyOptions = {}): Promise<string> =>
  copies.get(keyOf(id, thumb), async () => {
    const signal = accountSignal();
    const ownName = async () => cacheName(name ?? (await fileMeta(id)).name);
    const copy = { folder: cacheName(id), name: thumb ? THUMB : await ownName() };
    const found = findCopy(copy);
    if (found) return found;
    return withToken((headers) => {
      if (signal.aborted) throw abortError('The account has ended.');
      return download({ ...copy, url: ostrel.fileUrl(id, { thumb }), headers, signal });
    });
  });

/** Leaves nothing of the account's files on this device. */
export async function wipeFiles() {
  forgetNamed();
  infos.clear();
  infosByPath.clear();
  copies.clear();
  await deleteCopies();
}
