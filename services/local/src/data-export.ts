// A file with all that the account holds. Making one takes the service a moment.

import { randomUUID } from 'node:crypto';
import type { App } from './app';
import { madeZip } from './made-zip';
import { ownState } from './own-state';
import { notFound } from './refusal';
import type { Account, World } from './world';

/**
 * The record keeps the finished zip in memory beside its metadata. The optional fields stay unset
 * until the state turns to ready.
 */
interface Export {
  id: string;
  state: 'preparing' | 'ready';
  size?: number;
  createdAt: string;
  expiresAt?: string;
  file?: Uint8Array<ArrayBuffer>;
}

const PREPARING_MS = 20_000;
const WEEK_MS = 7 * 86_400_000;

const latestOf = ownState((_account: Account): { export?: Export } => ({}));

/**
 * Takes the bytes out, so that the JSON answers carry only metadata.
 */
const shown = ({ file: _file, ...told }: Export) => told;

export function dataExport(app: App, world: World) {
  app.get('/v1/account/export', (c) => {
    const { export: latest } = latestOf(c.var.account);
    return c.json(latest ? shown(latest) : null);
  });

  app.post('/v1/account/export', (c) => {
    const { account } = c.var;
    const made: Export = { id: randomUUID(), state: 'preparing', createdAt: new Date().toISOString() };
    // Replaces the account's earlier export, whose id then no longer downloads.
    latestOf(account).export = made;
    // Nobody waits for this: the answer below goes out at once, still saying preparing.
    void world.pause(PREPARING_MS).then(
      () => {
        // The user is read after the pause, so changes made in those 20 seconds are in the file.
        const file = madeZip('account.json', JSON.stringify(account.user, null, 2));
        const expiresAt = new Date(Date.now() + WEEK_MS).toISOString();
        // Fills in the same object that the account's state holds, which is how a later GET sees
        // it ready.
        Object.assign(made, { state: 'ready', file, size: file.length, expiresAt });
      },
      () => {},
    );
    return c.json(shown(made));
  });

  app.get('/v1/account/export/:id/download', (c) => {
    const { export: latest } = latestOf(c.var.account);
    // Until the file is there, the right id also gets a 404.
    if (latest?.id !== c.req.param('id') || !latest.file) throw notFound('export');
    return c.body(latest.file, 200, { 'content-type': 'application/zip' });
  });
}
