// Photos that a phone takes for a laptop, or for homework. Whoever has a session's token may send some.

import { randomBytes, randomUUID } from 'node:crypto';
import { CAPTURE_MAX_ITEMS, CAPTURE_TTL_SEC } from '@ruvo/protocol/learning/school-records';
import { z } from 'zod';
import type { App } from '../app';
import { madePng } from '../made-png';
import { ownState } from '../own-state';
import { readBody } from '../read-body';
import { notFound, Refusal } from '../refusal';
import { sendFile } from '../stored-files';
import type { Account, World } from '../world';

/**
 * A photo on the list. It holds only the key of its bytes, which lie in the account's blobs.
 */
interface Item {
  id: string;
  blob: string;
}

/**
 * Has two names for two sides: the phone, which is not signed in, uses the token, and the
 * signed-in account uses the id. The account field tells where the phone's photos are to be
 * stored.
 */
interface Capture {
  id: string;
  token: string;
  account: Account;
  targetLabel: string;
  openedAt: number;
  items: Item[];
  /** Items that the phone has taken back count as well. */
  isClosed: boolean;
  /** The phone has said that it has sent everything. */
  isDone: boolean;
}

/**
 * Hides the platform's own Blob type within this module.
 */
interface Blob {
  bytes: Uint8Array<ArrayBuffer>;
  mime: string;
}

/** By token. */
export const capturesOf = ownState((_world: World) => new Map<string, Capture>());
/**
 * Kept per account, so blobOf finds a key only for the account that it was stored for.
 */
const blobsOf = ownState((_account: Account) => new Map<string, Blob>());

export const blobOf = (account: Account, key: string) => blobsOf(account).get(key);

/**
 * 24 random bytes make a token of 32 characters that can stand in an address as it is. Knowing it
 * is all that a phone needs.
 */
export function openCapture(world: World, account: Account, targetLabel: string): Capture {
  const capture: Capture = {
    id: randomUUID(),
    token: randomBytes(24).toString('base64url'),
    account,
    targetLabel,
    openedAt: Date.now(),
    items: [],
    isClosed: false,
    isDone: false,
  };
  capturesOf(world).set(capture.token, capture);
  return capture;
}

/**
 * Worked out at each call, so no timer has to expire a session. Closed wins over expired, and a
 * session that is exactly CAPTURE_TTL_SEC old is still open.
 */
function statusOf({ isClosed, openedAt }: Capture) {
  if (isClosed) return 'closed';
  return Date.now() - openedAt > CAPTURE_TTL_SEC * 1000 ? 'expired' : 'open';
}

/**
 * Refuses only unknown tokens. Closed and expired sessions are returned, so that the phone can be
 * told their status.
 */
const captureWith = (world: World, token: string): Capture => {
  const capture = capturesOf(world).get(token);
  if (!capture)
    throw new Refusal(404, 'unknown_capture', 'This link leads nowhere. Show a new QR code on your laptop.');
  return capture;
};

/**
 * For requests that change a session. The code of the 410 names the reason, capture_closed or
 * capture_expired.
 */
function openWith(world: World, token: string): Capture {
  const capture = captureWith(world, token);
  const status = statusOf(capture);
  if (status !== 'open') throw new Refusal(410, `capture_${status}`, `This capture session is ${status}.`);
  return capture;
}

/** What needs no sign-in. */
export function publicCapture(app: App, world: World) {
  app.get('/v1/capture/t/:token', (c) => {
    const capture = captureWith(world, c.req.param('token'));
    const { targetLabel, items } = capture;
    return c.json({ status: statusOf(capture), targetLabel, max: CAPTURE_MAX_ITEMS, count: items.length });
  });
  app.post('/v1/capture/t/:token/items', async (c) => {
    const { account, items } = openWith(world, c.req.param('token'));
    const bytes = new Uint8Array(await c.req.arrayBuffer());
    if (bytes.length === 0) throw new Refusal(400, 'empty_file', 'This photo is empty.');
    // Counts what is on the list now, so a photo that was taken back makes room for another.
    if (items.length >= CAPTURE_MAX_ITEMS)
      throw new Refusal(409, 'capture_full', 'This session takes no more photos.');
    const item = { id: randomUUID(), blob: `photos/${randomUUID()}` };
    // The bytes are stored before the item is listed, so whoever reads the list can fetch what it
    // names.
    blobsOf(account).set(item.blob, { bytes, mime: c.req.header('content-type') ?? 'image/jpeg' });
    items.push(item);
    return c.json({ itemId: item.id });
  });
  app.delete('/v1/capture/t/:token/items/:id', (c) => {
    const capture = openWith(world, c.req.param('token'));
    // An id that is not there changes nothing and gets the same answer, so the phone may repeat
    // the request.
    capture.items = capture.items.filter(({ id }) => id !== c.req.param('id'));
    return c.json({});
  });
  app.post('/v1/capture/t/:token/done', (c) => {
    // Only a mark: statusOf does not look at it, so the session goes on taking photos until it is
    // closed or expires.
    openWith(world, c.req.param('token')).isDone = true;
    return c.json({});
  });

  // The address of a picture carries its own right to it.
  app.get('/v1/blobs/:key{.+}', (c, next) => {
    const key = c.req.param('key');
    // Without the access parameter the request is passed on to whichever handler comes next.
    if (!c.req.query('access')) return next();
    // Nobody is signed in here, so no account is known and the key is looked for in all of them.
    const stored = [...world.accounts.values()].flatMap((account) => blobOf(account, key) ?? [])[0];
    if (stored) return sendFile(c, { info: { name: key, mime: stored.mime }, bytes: stored.bytes });
    // Keys under pages/ that have no stored bytes get a drawn sheet; other unknown keys are a 404.
    if (!key.startsWith('pages/')) throw notFound('file');
    return c.body(writtenPage(key), 200, { 'content-type': 'image/png' });
  });
}

const Target = z.object({ target: z.object({ kind: z.string(), id: z.string() }) });

export function capture(app: App, world: World) {
  // The map is keyed by token, so an id has to be searched for. A session of another account is
  // answered like one that does not exist.
  const own = (account: Account, id: string): Capture => {
    const found = [...capturesOf(world).values()].find(
      (known) => known.id === id && known.account === account,
    );
    if (!found) throw notFound('capture session');
    return found;
  };
  app.post('/v1/capture', async (c) => {
    const { target } = await readBody(c, Target);
    const { id, token } = openCapture(world, c.var.account, target.kind);
    return c.json({ id, token });
  });
  // Does not check the status: photos can still be collected after the session has closed or
  // expired.
  app.get('/v1/capture/:id', (c) => c.json({ items: own(c.var.account, c.req.param('id')).items }));
  app.delete('/v1/capture/:id', (c) => {
    own(c.var.account, c.req.param('id')).isClosed = true;
    return c.json({});
  });
}

/** A sheet with three answers in somebody's hand. */
function writtenPage(key: string) {
  // A number from 0 to 6 taken from the key, so the same key gives the same picture each time. The
  // characters of "pages/1" add up to 624, which gives 1, and "pages/2" gives 2.
  const slant = [...key].reduce((sum, sign) => sum + sign.charCodeAt(0), 0) % 7;
  return madePng(300, 400, (x, y) => {
    // The sheet repeats every 112 rows, which is eight lines of 14. From row 48 to row 384 that
    // makes three answers.
    const place = (y - 48) % 112;
    const line = Math.floor(place / 14);
    const isWritten = y > 48 && y < 384 && line > 0 && line < 6 && x > 30 && x < 250 - line * (9 + slant);
    const wave = 4 + 3 * Math.sin((x + slant * 5) / 3) + 2 * Math.sin(x / 1.7);
    // Ink lies within one pixel of the wave. The last condition breaks the stroke now and then,
    // which looks like gaps between words.
    const isInk = isWritten && Math.abs((place % 14) - wave) < 1 && Math.sin(x / 11 + line) > -0.8;
    if (isInk) return [40, 52, 110];
    return place === 0 && y > 0 ? [205, 214, 228] : [250, 249, 244];
  });
}
