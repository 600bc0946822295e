// The account's files: those that people sent, and those that the assistant made.

import { randomInt } from 'node:crypto';
import { fileKindOf } from '@ruvo/client/files/file-kinds';
import type { FileInfo } from '@ruvo/client/files/file-types';
import { OSTREL_FILE_SCHEME } from '@ruvo/protocol/files/stored-file-link';
import type { Call } from './app';
import { ownState } from './own-state';
import { notFound, Refusal } from './refusal';
import type { Account } from './world';

export interface FileFacts extends Pick<FileInfo, 'pages' | 'width' | 'height'> {
  name: string;
  mime?: string;
  /** "out" for what the assistant made. */
  direction?: 'in' | 'out';
  sessionId?: string;
  /** Where it lies on the assistant's machine. */
  path?: string;
  /** Pictures are their own. */
  thumb?: Uint8Array<ArrayBuffer>;
}

interface Stored {
  info: FileInfo & { direction: 'in' | 'out'; path: string; createdAt: string };
  sessionId?: string;
  bytes: Uint8Array<ArrayBuffer>;
  thumb?: Uint8Array<ArrayBuffer>;
  isDeleted?: boolean;
}

interface Sent {
  info: Pick<FileInfo, 'name' | 'mime'>;
  bytes: Uint8Array<ArrayBuffer>;
}

/** By id, oldest first. */
export const filesOf = ownState((_account: Account) => new Map<string, Stored>());

const ID_LETTERS = 'abcdefghijklmnopqrstuvwxyz234567';
const newFileId = () =>
  `f_${Array.from({ length: 20 }, () => ID_LETTERS[randomInt(ID_LETTERS.length)]).join('')}`;

export function storeFile(
  account: Account,
  bytes: Uint8Array<ArrayBuffer>,
  facts: FileFacts,
): Stored['info'] {
  const {
    name,
    mime = 'application/octet-stream',
    direction = 'in',
    sessionId,
    pages,
    width,
    height,
  } = facts;
  if (bytes.length === 0) throw new Refusal(400, 'empty_file', 'This file is empty.');
  const id = newFileId();
  const kind = fileKindOf(name, mime);
  const thumb = facts.thumb ?? (kind === 'image' ? bytes : undefined);
  const info = {
    id,
    name,
    size: bytes.length,
    mime,
    kind,
    hasThumb: thumb !== undefined,
    pages,
    width,
    height,
    direction,
    path: facts.path ?? `/opt/data/uploads/${id}/${name}`,
    createdAt: new Date().toISOString(),
  };
  filesOf(account).set(id, { info, sessionId, bytes, thumb });
  return info;
}

export function fileNamed(account: Account, id: string): Stored {
  const file = filesOf(account).get(id);
  if (!file || file.isDeleted) throw notFound('file');
  return file;
}

/** The one that a request's address names. */
export const fileIn = (c: Call) => fileNamed(c.var.account, c.req.param('id') ?? '');

/** What a browser shows without running anything in it. */
const HARMLESS =
  /^(?:(?:audio|video)\/[\w.+-]+|image\/(?!svg)[\w.+-]+|application\/pdf|text\/plain)(?:; ?charset=[\w-]+)?$/i;

/**
 * As a download where the address asks for one, and where a browser would run what is in it: as a page of this address, it
 * could read the sign-in of the app.
 */
export function sendFile(c: Call, { info: { name, mime }, bytes }: Sent) {
  const disposition = c.req.query('download') || !HARMLESS.test(mime) ? 'attachment' : 'inline';
  return c.body(bytes, 200, {
    'content-type': mime,
    'content-disposition': `${disposition}; filename*=UTF-8''${encodeURIComponent(name)}`,
    'x-content-type-options': 'nosniff',
  });
}

/** A message's text as it is stored: its files stand in a block below it. */
export function withAttachments(account: Account, text: string, ids: string[]): string {
  if (ids.length === 0) return text;
  const lines = ids.map((id) => {
    const file = filesOf(account).get(id);
    if (!file) throw new Refusal(400, 'invalid', `attachments: there is no file ${id}`);
    return `- ${file.info.name} | ${file.info.path} | ${OSTREL_FILE_SCHEME}${id}`;
  });
  return `${text}\n\n<attachments>\n${lines.join('\n')}\n</attachments>`.trimStart();
}
