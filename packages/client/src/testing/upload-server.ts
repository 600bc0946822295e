// A file service over an unlucky network, for uploads whose bytes are only played: each piece knows where in the file it lies.

import { FILES_EDGE_PATH } from '@ruvo/protocol/files/file-paths';
import { toError } from '../calls/errors';
import { readJson } from '../calls/read-json';
import { CALL_LIMIT_MS, LEAST_BYTES, withTimeLimit } from '../calls/time-limit';
import type { RequestOptions } from '../client-options';
import type { FileInfo } from '../files/file-types';
import type { UploadClient } from '../files/upload-request';
import { abortableSleep } from '../streams/abortable-sleep';
import { refusal, reply } from './scripted-fetch';
import { UnluckyNetwork } from './unlucky-network';

/**
 * Stretch of the file from the first offset up to, but not including, the second.
 */
interface Piece {
  from: number;
  to: number;
}

/**
 * The array is empty and only carries its offsets, so a huge file takes no memory. The network
 * must hand on this very object, since a copy of its bytes would lose them.
 */
export const playedBytes = (from: number, to: number): Uint8Array<ArrayBuffer> & Piece =>
  Object.assign(new Uint8Array(), { from, to });

interface Days {
  /** How likely a request meets with bad luck. */
  unlucky: number;
  /** What the connection carries, in bytes per millisecond. */
  speed: number;
  /** How likely the server says that it stands elsewhere than it does. */
  lies: number;
}

interface Session {
  size: number;
  received: number;
  info?: FileInfo;
}

export class UploadServer implements UploadClient {
  readonly network: UnluckyNetwork;
  readonly sessions = new Map<string, Session>();
  /** The bytes that arrived of each stored file. */
  readonly stored = new Map<string, number>();

  constructor(
    seed: number,
    private readonly days: Days,
  ) {
    // The first of two arrivals has its effect, but its response is dropped. A piece sent once may
    // therefore be answered with 409, because the first arrival already moved the session on.
    this.network = new UnluckyNetwork(seed, false, (address, init) => {
      // Now and then a request arrives twice.
      if (this.network.strikes(0.05)) this.answer(address, init);
      return this.answer(address, init);
    });
  }

  get clock() {
    return this.network.clock;
  }

  async request<T>(_base: 'edge', path: string, options: RequestOptions): Promise<T> {
    const { json, limitMs = CALL_LIMIT_MS, ...init } = options;
    // One draw decides for the whole request; on a lucky one, strikes never comes true.
    this.network.unlucky = this.network.random() < this.days.unlucky;
    const { from, to } = (init.body ?? { from: 0, to: 0 }) as Piece;
    const ask = async (signal: AbortSignal): Promise<T> => {
      // Sending takes time on the manual clock: 1,000,000 bytes at a speed of 500 need 2000 ms.
      // Requests without a piece count as 0 bytes.
      await abortableSleep((to - from) / this.days.speed, signal, this.clock);
      const body = json ? JSON.stringify(json) : init.body;
      const response = await this.network.http(path, { ...init, body, signal });
      if (!response.ok) throw await toError(response);
      return readJson(response);
    };
    // The limit grows with the piece, by one millisecond for each LEAST_BYTES bytes, so that large
    // pieces aren't cut off merely for their size.
    return withTimeLimit(this.clock, limitMs + (to - from) / LEAST_BYTES, ask, init.signal);
  }

  private answer(address: string, { method, body }: RequestInit): Response {
    const { pathname, searchParams } = new URL(address, 'https://edge.test');
    // The first segment after the base path is skipped; the second is the upload's id and the
    // third, if there is one, the step.
    const [, id, step] = pathname.slice(FILES_EDGE_PATH.length + 1).split('/');
    const piece = body as unknown as Piece;
    // A file sent whole has no session, so a throwaway one that is already complete is finished.
    // If such a request arrives twice, it is stored as two files.
    if (pathname === FILES_EDGE_PATH) return this.finish({ size: piece.to, received: piece.to });
    if (!id) return this.open(JSON.parse(String(body)).size);

    const session = this.sessions.get(id);
    if (!session) return refusal(404, 'not_found');
    if (step === 'complete') return this.finish(session);
    if (method === 'PUT') return this.receive(session, Number(searchParams.get('offset')), piece);
    // Whatever is neither a completion nor a PUT gives the upload up; later requests for its id
    // get 404.
    this.sessions.delete(id);
    return reply({});
  }

  private open(size: number): Response {
    const uploadId = `up${this.sessions.size}`;
    this.sessions.set(uploadId, { size, received: 0 });
    // With undefined the key is missing from the JSON altogether, so the client meets no size, 0,
    // and small and large ones.
    const chunkSize = this.network.pick([undefined, 0, 100_000, 1024 ** 2, 64 * 1024 ** 2]);
    return reply({ uploadId, chunkSize });
  }

  private receive(session: Session, offset: number, { from, to }: Piece): Response {
    // Throws instead of answering, since a piece sent under the wrong offset is an error of the
    // client that the test must see.
    if (offset !== from) throw new Error(`The bytes for ${offset} are those from ${from}.`);
    if (offset !== session.received) return reply({ error: { received: this.told(session) } }, 409);
    // Sometimes only part of a piece is kept: of 1000 to 2000 perhaps up to 1400, and the next
    // piece must then start there.
    session.received = this.network.strikes(0.05) ? this.network.between(from, to) : to;
    return reply(this.network.strikes(0.1) ? {} : { received: this.told(session) });
  }

  private told({ received, size }: Session): unknown {
    // Lies have their own probability and also occur on lucky requests; at 0 the truth is told
    // each time.
    if (this.network.random() >= this.days.lies) return received;
    // With 300 received, these include 299, 301 and 100. Some can happen to be true, such as the
    // size once everything has arrived.
    const lies = [-1, received - 1, received + 1, received / 3, size, size + 1, 1e300, null, 'far'] as const;
    return this.network.pick([0, ...lies]);
  }

  private finish(session: Session): Response {
    if (session.received !== session.size) return refusal(400, 'incomplete');
    const { size } = session;
    // Kept on the session, so completing it again returns the same file and stores no second one.
    session.info ??= { id: `f${this.stored.size}`, name: 'a', mime: '', size, kind: 'other' };
    this.stored.set(session.info.id, session.received);
    return reply(session.info);
  }
}
