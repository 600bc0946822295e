import { FILES_EDGE_PATH } from '@ruvo/protocol/files/file-paths';
import { OstrelApiError } from '../calls/errors';
import { qs } from '../calls/query-string';
import { UPLOAD_FIRST_CHUNK } from './chunk-size';
import { CONTENT_HEAD_BYTES, type ContentMismatch, contentMismatch } from './content-kind';
import type { FileInfo } from './file-types';
import { uploadChunks } from './upload-chunks';
import { type Patience, type UploadClient, uploadCancelled, uploadRequest } from './upload-request';
import { carrying, firstBytes, mimeOf, type UploadSource } from './upload-source';

export interface UploadOptions extends Patience {
  /** The chat that the file is for. */
  sessionId?: string | null;
  /** `now`: the bytes that are on their way, while there are any left. */
  onProgress?: (sent: number, total: number, now?: { inFlight: [from: number, to: number] }) => void;
  /** Called once, before anything is sent. */
  onContentCheck?: (mismatch: ContentMismatch | null) => void;
}

/** Bytes. Up to this size, a file goes in one request. */
export const UPLOAD_SINGLE_SHOT = 1024 * 1024;

/** Sends a file to the file service. Ends with the service's record of it, or with an error that says why not. */
export async function uploadFile(
  client: UploadClient,
  source: UploadSource,
  options: UploadOptions = {},
): Promise<FileInfo> {
  const { name, size } = source;
  const { signal, sessionId, onProgress, onContentCheck } = options;
  if (signal?.aborted) throw uploadCancelled();
  if (size === 0) throw emptyFile(name);
  if (onContentCheck) {
    const head = await firstBytes(source, CONTENT_HEAD_BYTES).catch(() => null);
    if (signal?.aborted) throw uploadCancelled();
    onContentCheck(head && contentMismatch(name, head));
  }

  /** What was sent once stays sent, even when the server wants some of it again. */
  let most = 0;
  const report = (sent: number, next: number) => {
    most = Math.min(size, Math.max(most, sent));
    onProgress?.(most, size, sent < size ? { inFlight: [sent, Math.min(next, size)] } : undefined);
  };
  const about = { name, mime: mimeOf(source) || undefined, sessionId: sessionId || undefined };
  if (size > UPLOAD_SINGLE_SHOT) {
    report(0, UPLOAD_FIRST_CHUNK);
    return uploadChunks(client, source, about, options, report);
  }

  report(0, size);
  const request = {
    path: FILES_EDGE_PATH + qs(about),
    options: () => carrying('POST', source, 0, size),
  };
  const info = await uploadRequest<FileInfo>(client, request, options);
  report(size, size);
  return info;
}

function emptyFile(name: string): OstrelApiError {
  const code = 'empty_file';
  const message = `“${name}” is empty (0 bytes), so there's nothing to send.`;
  return new OstrelApiError(400, code, message, { body: { error: { code, message } } });
}
