// Runs the service from the command line: PORT, WEB (the app's browser build) and HOST are its settings. APP is the address of
// an app that is served by something else.

import { SEEDED } from './seed';
import { startLocalService } from './start';

const { PORT = '8787', WEB, HOST, APP } = process.env;

try {
  const service = await startLocalService({ port: Number(PORT), web: WEB, host: HOST });
  console.log(`
  ${APP ? `Ruvo runs at ${APP}, with its local service` : WEB ? 'Ruvo runs' : 'The local service runs'} at ${service.url}
  Sign in as ${SEEDED.email} with the password ${SEEDED.password}, or create an account.
`);
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.on(signal, () => void service.close().then(() => process.exit(0)));
  }
} catch (error) {
  const { code } = error as NodeJS.ErrnoException;
  if (code !== 'EADDRINUSE') throw error;
  console.error(`Port ${PORT} is taken: end what runs there, or set PORT to another one.`);
  process.exitCode = 1;
}
