// Uploaded files, as far as messages need them.

import { randomInt } from 'node:crypto';
import { OSTREL_FILE_SCHEME } from '@ruvo/protocol/files/stored-file-link';
import type { App, Call } from './app';
import { ownState } from './own-state';
import { notFound, Refusal } from './refusal';
import type { Account } from './world';

const PATH = '/u/ostrel-cloud/files';
const ID_LETTERS = 'abcdefghijklmnopqrstuvwxyz234567';

interface StoredFile {
  id: string;
  name: string;
  size: number;
  mime: string;
  kind: 'image' | 'other';
  direction: 'in';
  path: string;
  createdAt: string;
}

const filesOf = ownState((_account: Account) => new Map<string, { info: StoredFile; bytes: ArrayBuffer }>());

export function files(app: App) {
  app.post(PATH, async (c) => {
    const { name = 'file', mime = 'application/octet-stream' } = c.req.query();
    const bytes = await c.req.arrayBuffer();
    if (bytes.byteLength === 0) throw new Refusal(400, 'empty_file', 'This file is empty.');
    const id = `f_${Array.from({ length: 20 }, () => ID_LETTERS[randomInt(ID_LETTERS.length)]).join('')}`;
    const info: StoredFile = {
      id,
      name,
      size: bytes.byteLength,
      mime,
      kind: mime.startsWith('image/') ? 'image' : 'other',
      direction: 'in',
      path: `/opt/data/uploads/${id}/${name}`,
      createdAt: new Date().toISOString(),
    };
    filesOf(c.var.account).set(id, { info, bytes });
    return c.json(info);
  });

  app.get(`${PATH}/:id/meta`, (c) => c.json(fileIn(c).info));

  app.get(`${PATH}/:id`, (c) => {
    const { info, bytes } = fileIn(c);
    return c.body(bytes, 200, { 'content-type': info.mime });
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

function fileIn(c: Call) {
  const file = filesOf(c.var.account).get(c.req.param('id') ?? '');
  if (!file) throw notFound('file');
  return file;
}
