// Files that arrive in chunks.

import { randomUUID } from 'node:crypto';
import { FILES_EDGE_PATH } from '@ruvo/protocol/files/file-paths';
import { z } from 'zod';
import type { App, Call } from './app';
import { ownState } from './own-state';
import { readBody } from './read-body';
import { notFound, Refusal } from './refusal';
import { storeFile } from './stored-files';
import type { Account } from './world';

/**
 * Collects a file in memory until its announced size is reached, then hands the joined bytes to
 * storeFile. Opening an upload yields an id under which it is kept for the account, and that id
 * leads the other routes to the same entry. The received count doubles as the offset that the next
 * chunk must name. A completed entry stays in the map until it is deleted.
 */
const Opening = z.object({
  name: z.string().min(1),
  size: z.int().min(1),
  mime: z.string().optional(),
  sessionId: z.string().optional(),
});

interface Upload extends z.infer<typeof Opening> {
  chunks: Buffer[];
  received: number;
  isInterrupted: boolean;
  /** Set once it is complete: whoever missed the answer asks again. */
  info?: ReturnType<typeof storeFile>;
}

const CHUNK_SIZE = 1024 * 1024;
/** Once so much has arrived, each upload is told once to send a chunk again, as it happens on busy days. */
const INTERRUPTED_AFTER = 3 * CHUNK_SIZE;

const uploadsOf = ownState((_account: Account) => new Map<string, Upload>());

export function uploads(app: App) {
  const path = `${FILES_EDGE_PATH}/uploads`;

  app.post(path, async (c) => {
    const file = await readBody(c, Opening);
    const uploadId = randomUUID();
    uploadsOf(c.var.account).set(uploadId, { ...file, chunks: [], received: 0, isInterrupted: false });
    return c.json({ uploadId, chunkSize: CHUNK_SIZE });
  });

  app.put(`${path}/:id`, async (c) => {
    const upload = uploadIn(c);
    const chunk = Buffer.from(await c.req.arrayBuffer());
    // Copies the flag as it was before this request, so that the comparison below notices the one
    // request that sets it.
    const { received, size, isInterrupted } = upload;
    if (chunk.length > CHUNK_SIZE || received + chunk.length > size) {
      throw new Refusal(413, 'too_large', 'This is more than was announced.');
    }
    // With full chunks, those at 0, 1 and 2 MiB pass. The one at 3 MiB turns the flag to true and
    // is refused, and its repeat finds the flag unchanged and passes.
    upload.isInterrupted ||= received >= INTERRUPTED_AFTER;
    // A missing offset becomes NaN, which equals no number, so it is refused too. Nothing has been
    // stored by then, and the refusal tells where to resume.
    if (Number(c.req.query('offset')) !== received || isInterrupted !== upload.isInterrupted) {
      throw new Refusal(409, 'offset', 'Go on from where the service is.', { members: { received } });
    }
    upload.chunks.push(chunk);
    upload.received += chunk.length;
    return c.json({ received: upload.received });
  });

  app.post(`${path}/:id/complete`, (c) => {
    const upload = uploadIn(c);
    if (upload.received !== upload.size) throw new Refusal(409, 'incomplete', 'Some of the file is missing.');
    // Stores the file on the first completion only. A repeat returns the same info, which is why
    // the chunks can be dropped afterwards while received keeps its value.
    upload.info ??= storeFile(c.var.account, new Uint8Array(Buffer.concat(upload.chunks)), upload);
    upload.chunks = [];
    return c.json(upload.info);
  });

  app.delete(`${path}/:id`, (c) => {
    uploadIn(c);
    uploadsOf(c.var.account).delete(c.req.param('id'));
    return c.json({});
  });
}

function uploadIn(c: Call): Upload {
  const upload = uploadsOf(c.var.account).get(c.req.param('id') ?? '');
  if (!upload) throw notFound('upload');
  return upload;
}
