// Files that somebody takes out of the app. They are in clear, so none stays longer than it takes.

import { abortError } from '@ruvo/client/calls/abort-error';
import { Directory, File, Paths } from 'expo-file-system';
import { refusalIn } from './download-refusal';
import type { ExportDownload } from './export-download';

const folder = () => new Directory(Paths.cache, 'exports');

export function clearExports() {
  const exports = folder();
  if (exports.exists) exports.delete();
}

/** Returns the file's address. */
export function writeExport(name: string, text: string, _mime: string): string {
  const file = placeFor(name);
  file.create();
  file.write(text);
  return file.uri;
}

/** Takes over a file that the phone has just made. Returns its new address. */
export function moveToExports(uri: string, name: string): string {
  const file = placeFor(name);
  new File(uri).moveSync(file);
  return file.uri;
}

let places = 0;

/** Each has a folder of its own: the one before may still be on its way to another app. */
function placeFor(name: string): File {
  places += 1;
  const own = new Directory(folder(), String(places));
  // An earlier run's.
  if (own.exists) own.delete();
  own.create({ intermediates: true, idempotent: true });
  return new File(own, name);
}

/** Fetches a file straight to disk: it may be larger than the memory. Returns its address. */
export async function downloadExport({ name, url, headers, size = 0, signal }: ExportDownload) {
  const file = placeFor(name);
  try {
    await File.downloadFileAsync(url, file, { headers, signal, idempotent: true });
    if (signal.aborted) throw abortError('Nobody waits for it any more.');
    if (file.size < size) throw new Error('Only a part of the file arrived. Try again.');
    return file.uri;
  } catch (error) {
    if (file.parentDirectory.exists) file.parentDirectory.delete();
    throw refusalIn(error) ?? error;
  }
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
