// The app with live reload, in the browser and on a phone, beside a local service that restarts when it changes.
import { createServer } from 'node:net';
import { networkInterfaces } from 'node:os';
import { join } from 'node:path';
import { ensurePackages, giveUp, root } from './lib/setup.mjs';
import { bin, launch } from './lib/tasks.mjs';

ensurePackages();

const port = Number(process.env.PORT ?? 8787);
const addressInNetwork = Object.values(networkInterfaces())
  .flat()
  .find((address) => address?.family === 'IPv4' && !address.internal)?.address;
// With HOST set, phones in the local network reach the service too, but not under the name "localhost".
const host = process.env.HOST ? (addressInNetwork ?? 'localhost') : 'localhost';
const service = process.env.RUVO_API_URL ?? `http://${host}:${port}`;

const isFree = (candidate) =>
  new Promise((resolve) => {
    const server = createServer().on('error', () => resolve(false));
    server.listen(candidate, () => server.close(() => resolve(true)));
  });
// The service would say so itself, and the app would begin without it.
if (!process.env.RUVO_API_URL && !(await isFree(port)))
  giveUp(`Port ${port} is taken: end what runs there, or set PORT to another one.`);
let appPort = 8081;
while (!(await isFree(appPort))) appPort += 1;

const env = {
  ...process.env,
  APP: `http://${host}:${appPort}`,
  PORT: String(port),
  RUVO_API_URL: service,
  RUVO_EDGE_URL: process.env.RUVO_EDGE_URL ?? service,
};
const children = [
  launch(bin('tsx'), ['watch', '--clear-screen=false', 'services/local/src/main.ts'], {
    stdio: ['ignore', 'inherit', 'inherit'],
    env,
  }),
  // Left to itself, it would serve everybody in the network.
  launch(
    bin('expo'),
    ['start', '--web', '--port', String(appPort), process.env.HOST ? '--lan' : '--localhost'],
    {
      cwd: join(root, 'apps/phone'),
      env,
    },
  ),
];
// Neither is of use without the other.
for (const child of children) child.on('exit', () => process.exit());
