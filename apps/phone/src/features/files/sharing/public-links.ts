// What people do with a file's public links. The ones that work are passed in by whoever knows them already.

import { abortError, isAbort } from '@ruvo/client/calls/abort-error';
import { isRefusal } from '@ruvo/client/calls/errors';
import { LINK_STRINGS } from '@ruvo/client/files/link-texts';
import { FILE_LINK_DEFAULT_DAYS, type FileLink } from '@ruvo/protocol/files/public-links';
import { haptic } from '#/design/buttons/haptic';
import { copyText } from '#/platform/clipboard';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { sure, UnsureError } from '#/state/connection/sure';

/** Null when the server has no public links. */
export async function activeLinks(fileId: string): Promise<FileLink[] | null> {
  try {
    return await ostrel.listFileLinks(fileId);
  } catch (error) {
    if (isRefusal(error, 404, 405, 501)) return null;
    throw error;
  }
}

/** Puts a link to the file on the clipboard: one that works already, or a new one. */
export async function copyPublicLink(fileId: string, links?: readonly FileLink[]): Promise<FileLink> {
  const account = accountSignal();
  const known = links ?? (await activeLinks(fileId)) ?? [];
  const link = known[0] ?? (await makeLink(fileId));
  if (account.aborted) throw abortError('The account has ended.');
  await copyText(link.url).catch(() => {
    // Some browsers copy only what is there when it is asked for. By the next time the link is.
    throw new Error("Couldn't copy the link. Try again.");
  });
  void haptic.success();
  return link;
}

async function makeLink(fileId: string): Promise<FileLink> {
  const make = () => ostrel.createFileLink(fileId, { expiresInDays: FILE_LINK_DEFAULT_DAYS });
  try {
    // There was none before.
    return await sure(make, async () => (await ostrel.listFileLinks(fileId))[0]);
  } catch (error) {
    throw new Error(isRefusal(error, 409) ? LINK_STRINGS.tooMany : LINK_STRINGS.failed);
  }
}

/** Also well when another device was faster. */
export async function stopLink(id: string): Promise<void> {
  const look = async () => ((await ostrel.listFileLinks()).some((link) => link.id === id) ? undefined : true);
  try {
    await sure<unknown>(() => ostrel.revokeFileLink(id), look, { again: true });
  } catch (error) {
    if (isAbort(error) || error instanceof UnsureError) throw error;
    throw new Error(LINK_STRINGS.notStopped);
  }
}

/** Returns how many links no longer work. */
export async function stopPublicLinks(fileId: string, links?: readonly FileLink[]): Promise<number> {
  const known = links ?? (await activeLinks(fileId)) ?? [];
  for (const { id } of known) await stopLink(id);
  if (known.length > 0) void haptic.success();
  return known.length;
}
