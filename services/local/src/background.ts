// Commands that the assistant has started for a chat, and that go on after its reply.

import { randomUUID } from 'node:crypto';
import type { BackgroundProcess } from '@ruvo/client/chats/sessions-domain';
import type { App } from './app';
import type { Chat } from './chat';
import { ownState } from './own-state';
import { notFound } from './refusal';
import type { Account, World } from './world';

const processesOf = ownState((_account: Account) => new Map<string, BackgroundProcess>());

/** Keeps the command running for that long, unless somebody stops it. */
export async function runInBackground(
  world: World,
  { id: sessionId, account }: Chat,
  command: string,
  ms: number,
) {
  const id = randomUUID();
  processesOf(account).set(id, { id, command, sessionId });
  await world.pause(ms).catch(() => {});
  processesOf(account).delete(id);
}

export function background(app: App) {
  app.get('/u/ostrel-cloud/background', (c) =>
    c.json({ processes: [...processesOf(c.var.account).values()], finished: [] }),
  );

  app.post('/u/ostrel-cloud/background/:id/stop', (c) => {
    if (!processesOf(c.var.account).delete(c.req.param('id'))) throw notFound('process');
    return c.body(null, 204);
  });
}
