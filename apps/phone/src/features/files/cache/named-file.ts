// The files that an answer names by their path on the assistant's machine.

import { isRefusal } from '@ruvo/client/calls/errors';
import type { FileInfo } from '@ruvo/client/files/file-types';
import { accountSignal } from '#/state/account/account-signal';
import { keepNamed, namedFile, readNamed } from '#/state/named-files';
import { fileMeta, knownMedia, knownMeta, resolveMedia } from './file-cache';

export const knownNamed = (path: string, answer: string) =>
  knownMeta(namedFile(path, answer) ?? '') ?? knownMedia(path, answer);

/** The one that lay there when it was first looked for, unless that is gone. */
export async function findNamed(path: string, answer: string): Promise<FileInfo> {
  const account = accountSignal();
  await readNamed();
  const id = namedFile(path, answer);
  const kept = id && (await fileMeta(id).catch(ifNotGone));
  if (kept) return kept;
  const info = await resolveMedia(path, answer);
  if (answer && !account.aborted) keepNamed(path, answer, info.id);
  return info;
}

function ifNotGone(error: unknown): undefined {
  if (!isRefusal(error, 404)) throw error;
}

/** The times of answers may be cut to seconds. */
const SLACK_MS = 1000;

export const MAY_BE_NEWER = 'This file may have changed since this answer.';

/** Whether it was made after the answer that names it. */
export const mayBeNewer = ({ createdAt = '' }: FileInfo, answeredAt?: number) =>
  answeredAt !== undefined && Date.parse(createdAt) > answeredAt + SLACK_MS;
