// Links by which anybody can download a stored file, for some days.

import { isText, recordOf } from '../values/json-record';
import { FILE_ID_RE } from './stored-file-link';

export interface FileLink {
  id: string;
  url: string;
  expiresAt: string;
  fileId?: string;
}

export const FILE_LINK_EXPIRY_DAYS = [1, 7, 30] as const;
export const FILE_LINK_DEFAULT_DAYS = 7;
export const FILE_LINK_MAX_PER_FILE = 10;
export const FILE_LINK_MAX_PER_USER = 200;

/** 32 bytes as base64url. */
export const FILE_LINK_TOKEN_RE = /^[\w-]{43}$/;

/** What a link's page shows in place. */
export const FILE_LINK_PREVIEWABLE_RE =
  /^(?:image\/(?:png|jpeg|gif|webp|avif)|video\/(?:mp4|webm|quicktime)|audio\/[a-z0-9.+-]+|application\/pdf)$/;

export const fileLinkPreviewable = (mime?: string | null): boolean =>
  FILE_LINK_PREVIEWABLE_RE.test((mime ?? '').replace(/;.*/s, '').trim().toLowerCase());

/** Without the list of those that work, only the date is judged. */
export function fileLinkState(
  { id, expiresAt }: FileLink,
  live?: readonly Pick<FileLink, 'id'>[] | null,
  now = Date.now(),
): 'expired' | 'stopped' | 'live' {
  if (Date.parse(expiresAt) <= now) return 'expired';
  return live && !live.some((link) => link.id === id) ? 'stopped' : 'live';
}

/** The link that the assistant made with "share_file", out of the tool's result. */
export function publicLinkOf(result: unknown): FileLink | null {
  const { id: fileId, link } = recordOf(result);
  const { id, url, expiresAt } = recordOf(link);
  if (typeof id !== 'string' || typeof url !== 'string' || typeof expiresAt !== 'string') return null;
  if (!url.startsWith('https://')) return null;
  return { id, url, expiresAt, ...(isText(fileId) && FILE_ID_RE.test(fileId) && { fileId }) };
}
