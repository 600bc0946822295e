import { File, type FileHandle, FileMode } from 'expo-file-system';

/** In bytes; 0 when it can't be read. */
export function localSize(uri: string): number {
  try {
    return new File(uri).size || 0;
  } catch {
    return 0;
  }
}

/** The whole of a local file, as the body of a request. The phone reads it only while it goes out. */
export const fileBody = async (uri: string) => ({ uri }) as unknown as BodyInit;

/** Reads a local file piece by piece. It is open from the first one until `close`. */
export function rangeReader(uri: string) {
  let handle: FileHandle | null = null;
  return {
    async read(start: number, end: number): Promise<Uint8Array> {
      handle ??= new File(uri).open(FileMode.ReadOnly);
      handle.offset = start;
      const bytes = handle.readBytes(end - start);
      if (bytes.length < end - start) {
        throw new Error('Only a part of the file could be read. Try again.');
      }
      return bytes;
    },
    close() {
      try {
        handle?.close();
      } catch {
        // Whatever it held is free all the same.
      }
      handle = null;
    },
  };
}
