// Sends a large file piece by piece. The server says after each how far it has come, and has the last word.

import { FILE_SINGLE_SHOT_MAX } from '@ruvo/protocol/files/file-limits';
import { FILES_EDGE_PATH } from '@ruvo/protocol/files/file-paths';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { isRefusal, type OstrelApiError } from '../calls/errors';
import { del, path, post } from '../calls/request-options';
import { halvedChunk, nextChunkSize, UPLOAD_FIRST_CHUNK } from './chunk-size';
import type { FileInfo } from './file-types';
import { type Patience, type UploadClient, uploadRequest } from './upload-request';
import { carrying, type UploadSource } from './upload-source';

/** How often the server may want other bytes, or take none. */
const MAX_RESYNCS = 20;

/** `report` hears of every step: how far the server is, and how far it will be after the next one. */
export async function uploadChunks(
  client: UploadClient,
  source: UploadSource,
  about: object,
  patience: Patience,
  report: (sent: number, next: number) => void,
): Promise<FileInfo> {
  const opening = {
    path: `${FILES_EDGE_PATH}/uploads`,
    options: () => post({ ...about, size: source.size }),
  };
  const { uploadId, chunkSize } = recordOf(await uploadRequest(client, opening, patience));
  if (!isText(uploadId)) throw lostTrack();
  const session = FILES_EDGE_PATH + path`/uploads/${uploadId}`;
  try {
    await sendChunks(client, source, { session, largest: largestChunk(chunkSize) }, patience, report);
    const completion = { path: `${session}/complete`, options: () => post() };
    return await uploadRequest(client, completion, patience);
  } catch (error) {
    void client.request('edge', session, del()).catch(() => {});
    throw error;
  }
}

const largestChunk = (named: unknown) =>
  typeof named === 'number' && named >= 1
    ? Math.min(Math.floor(named), FILE_SINGLE_SHOT_MAX)
    : FILE_SINGLE_SHOT_MAX;

async function sendChunks(
  client: UploadClient,
  source: UploadSource,
  { session, largest }: { session: string; largest: number },
  patience: Patience,
  report: (sent: number, next: number) => void,
) {
  const { size } = source;
  let offset = 0;
  let chunk = Math.min(UPLOAD_FIRST_CHUNK, largest);
  /** Up to here anything was sent: the server can't have more. */
  let furthest = 0;
  let resyncs = 0;
  while (offset < size) {
    const end = Math.min(offset + chunk, size);
    furthest = Math.max(furthest, end);
    const begun = client.clock.elapsed();
    const { received, refusal, isSmooth } = await sendChunk(
      client,
      source,
      { session, start: offset, end },
      patience,
    );
    const isPossible = Number.isInteger(received) && received >= 0 && received <= furthest;
    const isFurther = !refusal && received > offset;
    if (!isPossible || (!isFurther && ++resyncs > MAX_RESYNCS)) throw refusal ?? lostTrack();

    const ms = client.clock.elapsed() - begun;
    chunk = isSmooth ? nextChunkSize(chunk, end - offset, ms, largest) : halvedChunk(chunk, largest);
    offset = received;
    report(offset, offset + chunk);
  }
}

interface ChunkEnd {
  /** Where the server stands now, as it says. */
  received: number;
  /** It wanted other bytes than these. */
  refusal?: OstrelApiError;
  isSmooth: boolean;
}

async function sendChunk(
  client: UploadClient,
  source: UploadSource,
  { session, start, end }: { session: string; start: number; end: number },
  patience: Patience,
): Promise<ChunkEnd> {
  let isSmooth = true;
  const request = {
    path: `${session}?offset=${start}`,
    options: () => carrying('PUT', source, start, end),
    onRetry: () => {
      isSmooth = false;
    },
  };
  try {
    const { received } = recordOf(await uploadRequest(client, request, patience));
    return { received: typeof received === 'number' ? received : end, isSmooth };
  } catch (error) {
    if (!isRefusal(error, 409)) throw error;
    const body = recordOf(error.body);
    const received = body.received ?? recordOf(body.error).received;
    return {
      received: typeof received === 'number' ? received : Number.NaN,
      refusal: error,
      isSmooth: false,
    };
  }
}

const lostTrack = () => new Error('The server lost track of this upload. Try again.');
