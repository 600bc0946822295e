// The app's files, in the folder that the system may clear and in the one that stays.
import type { Kept } from '../messages';
import { SharedObject } from './expo-classes';
import { fromBytes, toBytes } from './host';
import { requestBytes } from './network';

export const CACHE = 'file:///data/user/0/ai.ruvo.phone/cache/';
const DOCUMENTS = CACHE.replace('cache', 'files');

/** By address; null for a folder. */
const disk = new Map<string, Uint8Array | null>(
  [CACHE, DOCUMENTS].map((folder) => [folder.slice(0, -1), null]),
);

/** What an earlier start left there. */
export function fillDisk(files: Kept['files'] = []) {
  for (const [uri, bytes] of files) {
    // The folders come back from the addresses of the files. The second file of a folder finds it
    // there already, so without idempotent it would throw.
    new PlayedDirectory(parentOf(uri)).create({ intermediates: true, idempotent: true });
    disk.set(uri, toBytes(bytes));
  }
}

/**
 * Folders are left out, since null is falsy, but an empty file stays in, since an empty array is
 * not. A folder without files is therefore not in the list.
 */
export const filesOnDisk = (): Kept['files'] =>
  [...disk].flatMap(([uri, bytes]) => (bytes ? [[uri, fromBytes(bytes)]] : []));

/**
 * Folders are stored without a slash at the end, while the app may write one. Every look at a
 * folder has to go through this, or "files/" and "files" would be two places.
 */
const keyOf = (uri: string) => uri.replace(/\/+$/, '');
const parentOf = (uri: string) => keyOf(uri).replace(/\/[^/]*$/, '');

/**
 * The name is encoded so that a slash in it can't open another folder: "a/b.pdf" becomes
 * "a%2Fb.pdf". Setting the folder to null again does no harm to what lies in it, because each file
 * has its own entry.
 */
export function writeFile(folder: string, name: string, bytes: Uint8Array): string {
  const uri = `${CACHE}${folder}/${encodeURIComponent(name)}`;
  disk.set(parentOf(uri), null);
  disk.set(uri, bytes);
  return uri;
}

/**
 * A missing file and a folder both read as no bytes. Whoever must tell them from an empty file has
 * to ask for exists first.
 */
export const readFile = (uri: string) => disk.get(uri) ?? new Uint8Array();

class PlayedPath extends SharedObject {
  constructor(public uri: string) {
    super();
  }

  validatePath() {}

  get exists() {
    return disk.has(keyOf(this.uri));
  }

  delete() {
    if (!this.exists) throw new Error(`Unable to delete file or directory: uri '${this.uri}' does not exist`);
    const key = keyOf(this.uri);
    // The slash after the key keeps neighbours alive: deleting "files/a" takes "files/a/b" along
    // but not "files/ab".
    for (const path of [...disk.keys()]) if (path === key || path.startsWith(`${key}/`)) disk.delete(path);
  }
}

class PlayedFile extends PlayedPath {
  get bytesInIt() {
    return readFile(this.uri);
  }

  get size() {
    return this.bytesInIt.length;
  }

  get contentUri() {
    return this.uri.replace('file://', 'content://ai.ruvo.phone.files');
  }

  create() {
    if (this.exists) throw new Error('Unable to create file: file already exists or could not be created');
    // A file never makes its own folder, and write comes through here too when the file is new, so
    // the app has to create the directory first.
    if (!disk.has(parentOf(this.uri))) throw new Error('Unable to create file: its folder is missing');
    disk.set(this.uri, new Uint8Array());
  }

  write(text: string) {
    if (!this.exists) this.create();
    disk.set(this.uri, new TextEncoder().encode(text));
  }

  async text() {
    return new TextDecoder().decode(this.bytesInIt);
  }

  async bytes() {
    return this.bytesInIt;
  }

  moveSync(to: PlayedFile, { overwrite = false } = {}) {
    if (!disk.has(parentOf(to.uri))) throw new Error('The destination path does not exist');
    if (to.exists && !overwrite) throw new Error('Destination already exists');
    disk.set(to.uri, this.bytesInIt);
    disk.delete(this.uri);
    // The object follows its file, so size, text and a later move work at the new address.
    this.uri = to.uri;
  }

  open() {
    // The handle keeps the array that it found. A later write puts a new array on the disk, so an
    // open handle goes on reading the old content.
    const bytes = disk.get(this.uri);
    if (!bytes) throw new Error(`${this.uri}: open failed: ENOENT (No such file or directory)`);
    let offset = 0;
    return {
      get offset() {
        return offset;
      },
      set offset(next) {
        offset = next;
      },
      size: bytes.length,
      readBytes(count: number) {
        // The offset moves by the full count, and slice shortens what goes past the end. Of 10
        // bytes read by 8, the first call gives 8, the second 2 and the third none.
        offset += count;
        return bytes.slice(offset - count, offset);
      },
      close() {},
    };
  }
}

class PlayedDirectory extends PlayedPath {
  create({ intermediates = false, idempotent = false } = {}) {
    if (this.exists) {
      if (idempotent) return;
      throw new Error('Unable to create file or directory: it already exists');
    }
    const parent = new PlayedDirectory(parentOf(this.uri));
    // Climbs until it meets a folder that exists, then creates downwards on the way back. The
    // cache and files folders are there from the start, so for addresses inside them the climb
    // ends there at the latest.
    if (!parent.exists && intermediates) parent.create({ intermediates });
    if (!parent.exists) throw new Error('Unable to create file or directory: could not be created');
    disk.set(keyOf(this.uri), null);
  }
}

interface DownloadOptions {
  headers?: Record<string, string>;
  idempotent?: boolean;
}

export const fileSystem = {
  cacheDirectory: CACHE,
  documentDirectory: DOCUMENTS,
  bundleDirectory: 'asset://',
  FileSystemFile: PlayedFile,
  FileSystemDirectory: PlayedDirectory,
  FileSystemUploadTask: class extends SharedObject {},
  FileSystemDownloadTask: class extends SharedObject {},
  FileSystemWatcher: class extends SharedObject {},
  /** Writes in place, as Android does. */
  async downloadFileAsync(url: string, to: PlayedFile, { headers = {}, idempotent }: DownloadOptions = {}) {
    if (to.exists && !idempotent) throw new Error('Destination already exists');
    const write = (bytes: Uint8Array) => {
      // What arrives after the folder was deleted is gone at once.
      if (disk.has(parentOf(to.uri))) disk.set(to.uri, bytes);
    };
    // The body of an error answer is not written, so a file that was already there survives a 404.
    // The status is only turned into an error once the request is over.
    const { status } = await requestBytes(url, headers, (bytes, is) => is < 300 && write(bytes));
    if (status >= 300) throw new Error(`Unable to download a file: response has status: ${status}`);
    return to.uri;
  },
  cancelDownloadAsync() {},
};
