// Files that somebody takes out of the app. They are in clear, so none stays longer than it takes.

import { Directory, File, Paths } from 'expo-file-system';
import { refusalIn } from './download-refusal';

const folder = () => new Directory(Paths.cache, 'exports');

export function clearExports() {
  const exports = folder();
  if (exports.exists) exports.delete();
}

/** Returns the file's address. Whatever was there before is gone. */
export function writeExport(name: string, text: string, _mime: string): string {
  const file = emptied(name);
  file.create();
  file.write(text);
  return file.uri;
}

/** Takes over a file that the phone has just made. Returns its new address. */
export function moveToExports(uri: string, name: string): string {
  const file = emptied(name);
  new File(uri).moveSync(file);
  return file.uri;
}

/** Where the file will stand, alone. */
function emptied(name: string): File {
  clearExports();
  folder().create({ intermediates: true, idempotent: true });
  return new File(folder(), name);
}

/** Fetches a file straight to disk: it may be larger than the memory. Returns its address. */
export async function downloadExport(name: string, url: string, headers: Record<string, string>, size = 0) {
  const file = emptied(name);
  try {
    await File.downloadFileAsync(url, file, { headers, idempotent: true });
  } catch (error) {
    clearExports();
    throw refusalIn(error) ?? error;
  }
  if (file.size < size) {
    clearExports();
    throw new Error('Only a part of the file arrived. Try again.');
  }
  return file.uri;
}

/** Reads a chosen file, whose copy is of no use then. */
export async function takeText({ uri }: { uri: string }): Promise<string> {
  const file = new File(uri);
  try {
    return await file.text();
  } finally {
    if (file.exists) file.delete();
  }
}
