import type { RequestOptions } from '../client-options';
import { extensionOf } from './file-kinds';

export interface UploadSource {
  name: string;
  /** Whole bytes. */
  size: number;
  mime?: string;
  /** The bytes, or what reads those from `start` up to `end`: a large file never lies in memory as a whole. */
  data: Blob | Uint8Array | ((start: number, end: number) => Uint8Array | Promise<Uint8Array>);
}

type Part = Blob | Uint8Array | Promise<Uint8Array>;

const bytesOf = ({ data }: UploadSource, start: number, end: number): Part => {
  if (typeof data === 'function') return data(start, end);
  return data instanceof Uint8Array ? data.subarray(start, end) : data.slice(start, end);
};

export async function firstBytes(source: UploadSource, count: number): Promise<Uint8Array> {
  const bytes = await bytesOf(source, 0, Math.min(source.size, count));
  return bytes instanceof Uint8Array ? bytes : new Uint8Array(await bytes.arrayBuffer());
}

/** Reads the bytes into the body of a request. */
export const carrying = async (
  method: string,
  source: UploadSource,
  start: number,
  end: number,
): Promise<RequestOptions> => ({
  method,
  body: (await bytesOf(source, start, end)) as BodyInit,
  headers: { 'content-type': 'application/octet-stream' },
});

const MIME_BY_EXT: ReadonlyMap<string, string> = new Map([
  ['heic', 'image/heic'],
  ['heif', 'image/heif'],
  ['avif', 'image/avif'],
  ['md', 'text/markdown'],
  ['csv', 'text/csv'],
  ['json', 'application/json'],
]);

/** Empty when neither tells. */
export const inferMime = (name: string, mime?: string): string =>
  mime || MIME_BY_EXT.get(extensionOf(name)) || '';

export function mimeOf({ name, mime, data }: UploadSource): string {
  const own = typeof data === 'function' || data instanceof Uint8Array ? '' : data.type;
  return inferMime(name, mime || own);
}
