// Links by which anybody can download a file, until they expire or are taken back.

import { randomBytes, randomUUID } from 'node:crypto';
import { FILES_EDGE_PATH } from '@ruvo/protocol/files/file-paths';
import {
  FILE_LINK_DEFAULT_DAYS,
  FILE_LINK_EXPIRY_DAYS,
  FILE_LINK_MAX_PER_FILE,
  FILE_LINK_MAX_PER_USER,
  type FileLink,
  fileLinkState,
} from '@ruvo/protocol/files/public-links';
import { z } from 'zod';
import type { App } from './app';
import { ownState } from './own-state';
import { readBody } from './read-body';
import { notFound, Refusal } from './refusal';
import { fileIn, fileNamed, sendFile } from './stored-files';
import type { Account, World } from './world';

const DAY_MS = 86_400_000;
/**
 * A body without a number of days gets the default; any other value has to be one that the
 * protocol lists.
 */
const Choice = z.object({ expiresInDays: z.literal(FILE_LINK_EXPIRY_DAYS).default(FILE_LINK_DEFAULT_DAYS) });

const linksOf = ownState((_account: Account): FileLink[] => []);
/**
 * The state is worked out at each reading. Expired links stay in the array but are neither listed
 * nor counted.
 */
const liveLinks = (account: Account, fileId?: string) =>
  linksOf(account).filter((link) => fileLinkState(link) === 'live' && (!fileId || link.fileId === fileId));

/** `origin`: where this service is reached. */
export function linkFile(
  account: Account,
  fileId: string,
  origin: string,
  days = FILE_LINK_DEFAULT_DAYS,
): FileLink {
  // Two limits, one for the file and one for the whole account. Only live links count, so one that
  // expires or is deleted makes room.
  const isFull =
    liveLinks(account, fileId).length >= FILE_LINK_MAX_PER_FILE ||
    liveLinks(account).length >= FILE_LINK_MAX_PER_USER;
  if (isFull) throw new Refusal(409, 'too_many_links', 'This file has too many links already.');
  const link = {
    id: randomUUID(),
    url: `${origin}/f/${randomBytes(32).toString('base64url')}`,
    expiresAt: new Date(Date.now() + days * DAY_MS).toISOString(),
    fileId,
  };
  // The array is the account's own state, so the link is listed and works from here on.
  linksOf(account).push(link);
  return link;
}

export function fileLinks(app: App, world: World) {
  const links = `${FILES_EDGE_PATH}/links`;
  const linksOfFile = `${FILES_EDGE_PATH}/:id/links`;

  app.get(links, (c) => c.json({ links: liveLinks(c.var.account) }));
  app.get(linksOfFile, (c) => c.json({ links: liveLinks(c.var.account, fileIn(c).info.id) }));

  app.post(linksOfFile, async (c) => {
    const { expiresInDays } = await readBody(c, Choice);
    // The link begins with the origin by which the caller reached the service, so it leads back to
    // the same address.
    const { origin } = new URL(c.req.url);
    return c.json(linkFile(c.var.account, fileIn(c).info.id, origin, expiresInDays));
  });

  app.delete(`${links}/:id`, (c) => {
    // Takes the full array and not liveLinks, which returns a copy: the splice has to change the
    // stored one. It also lets an expired link be deleted.
    const all = linksOf(c.var.account);
    const at = all.findIndex(({ id }) => id === c.req.param('id'));
    if (at < 0) throw notFound('link');
    all.splice(at, 1);
    return c.json({});
  });

  app.get('/f/:token', (c) => {
    // The token is all that identifies the link, so every account is searched, whoever asks.
    for (const account of world.accounts.values()) {
      // The slash makes the whole token count. Without it, the last few characters of a token
      // would match too.
      const link = liveLinks(account).find(({ url }) => url.endsWith(`/${c.req.param('token')}`));
      if (link?.fileId) return sendFile(c, fileNamed(account, link.fileId));
    }
    // Unknown, expired and deleted links all end here, with the same answer.
    throw notFound('link');
  });
}
