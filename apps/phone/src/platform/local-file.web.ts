/** Unknown: a browser tells the size of a picked file with the file, not by its address. */
export const localSize = (_uri: string): number => 0;

/** The whole of a local file, as the body of a request. */
export const fileBody = async (uri: string): Promise<BodyInit> => (await fetch(uri)).blob();

/** Reads a local file piece by piece. */
export function rangeReader(uri: string) {
  let file: Promise<Blob> | null = null;
  return {
    async read(start: number, end: number): Promise<Uint8Array> {
      file ??= fetch(uri).then((response) => response.blob());
      const bytes = new Uint8Array(await (await file).slice(start, end).arrayBuffer());
      if (bytes.length < end - start) {
        throw new Error('Only a part of the file could be read. Try again.');
      }
      return bytes;
    },
    close() {
      file = null;
    },
  };
}
