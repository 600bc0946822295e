// Starts the whole server that the app talks to, in one process and in memory: both HTTP bases, event streams and the
// realtime socket. Each server has its own accounts and chats.

import { once } from 'node:events';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createAdaptorServer } from '@hono/node-server';
import { seed } from './seed';
import { service } from './service';
import { sockets } from './socket';
import { World } from './world';

interface StartOptions {
  /** 0 picks any free port. */
  port: number;
  /** Another address than the loopback one, for phones in the same network. */
  host?: string;
  /** The folder of the app's browser build; without it there is only the API. */
  web?: string;
  /** Doesn't print requests that break the contract. */
  quiet?: boolean;
}

export async function startLocalService({ port, host = '127.0.0.1', web, quiet }: StartOptions) {
  const report = quiet ? () => {} : console.error;
  const begin = async () => {
    const world = new World();
    await seed(world);
    return { world, app: service(world, { web, reset, report }), connect: sockets(world) };
  };
  const reset = async () => {
    running.world.end();
    running = await begin();
  };
  let running = await begin();

  const server = createAdaptorServer({
    fetch: (request, env) => running.app.fetch(request, env),
    overrideGlobalObjects: false,
  }) as Server;
  server.on('upgrade', (request, connection, head) => running.connect(request, connection, head));
  server.listen(port, host);
  await once(server, 'listening').catch((error) => {
    running.world.end();
    throw error;
  });

  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    async close() {
      running.world.end();
      server.close();
      server.closeAllConnections();
      await once(server, 'close');
    },
  };
}
