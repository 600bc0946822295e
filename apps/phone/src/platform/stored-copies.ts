// Copies of stored files, in the folder that the system may clear when space gets short.

import { abortError } from '@ruvo/client/calls/abort-error';
import { nonsense } from '@ruvo/client/calls/errors';
import { Directory, File, FileMode, Paths } from 'expo-file-system';
import { Image } from 'expo-image';
import { refusalIn } from './download-refusal';
import { isPageInstead } from './page-instead';
import type { Download, StoredCopy } from './stored-copy';

const ROOT = 'ostrel-files';
/** No file's own folder begins with a full stop. */
const ARRIVING = '.arriving';

/** What else keeps pictures and files there: whatever takes, picks, scales, prints or shows them. */
const LEFT_BY_OTHERS = [
  'Camera',
  'DocumentPicker',
  'ImageManipulator',
  'ImagePicker',
  'Print',
  'image_cache',
];

const fileOf = ({ folder, name }: StoredCopy) => new File(Paths.cache, ROOT, folder, name);

/** The copy's address, or null when there is none. */
export function findCopy(copy: StoredCopy): string | null {
  const file = fileOf(copy);
  return file.exists && file.size > 0 ? file.uri : null;
}

let downloads = 0;

/** Returns the copy's address. */
export async function download({ url, headers, signal, ...copy }: Download): Promise<string> {
  const arriving = new Directory(Paths.cache, ROOT, ARRIVING);
  // Those of an earlier run will never be whole.
  if (downloads === 0 && arriving.exists) arriving.delete();
  arriving.create({ intermediates: true, idempotent: true });
  downloads += 1;
  // Under its own name it would count as whole, also when the app ends before it is.
  const part = new File(arriving, String(downloads));
  try {
    await File.downloadFileAsync(url, part, { headers, signal, idempotent: true });
    if (signal.aborted) throw abortError('Nobody waits for it any more.');
    if (isPageInstead(copy.name, startOf(part))) throw nonsense();
    const file = fileOf(copy);
    file.parentDirectory.create({ intermediates: true, idempotent: true });
    part.moveSync(file, { overwrite: true });
    return file.uri;
  } catch (error) {
    if (part.exists) part.delete();
    throw refusalIn(error) ?? error;
  }
}

function startOf(file: File) {
  const handle = file.open(FileMode.ReadOnly);
  try {
    return handle.readBytes(Math.min(100, file.size));
  } finally {
    handle.close();
  }
}

/** Deletes all copies, also those that other parts of the system have made. One that stays keeps no other. */
export async function deleteCopies(): Promise<void> {
  const ends = await Promise.allSettled([
    ...[ROOT, ...LEFT_BY_OTHERS].map(deleteFolder),
    Image.clearMemoryCache(),
    Image.clearDiskCache(),
  ]);
  const failed = ends.find((end) => end.status === 'rejected');
  if (failed) throw failed.reason;
}

async function deleteFolder(name: string) {
  const folder = new Directory(Paths.cache, name);
  if (folder.exists) folder.delete();
}
