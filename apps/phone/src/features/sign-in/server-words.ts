// The servers that the app can talk to, and what may speak against one.

import { ServerError, type ServerErrorCode } from '@ruvo/client/servers/server-address';
import { INVALID_SERVER } from '#/i18n/examples';

/** The hosted service, in every language. */
export const CLOUD = 'Ruvo Cloud';

/** Why a server can't be used: as the client found, or because this build can't reach it or the switch failed. */
export type ServerProblem = ServerErrorCode | 'noHttp' | 'failed';

export const SERVER_PROBLEMS: Record<ServerProblem, string> = {
  empty: 'Enter a server address.',
  invalid: INVALID_SERVER,
  insecure: 'This address needs https. Plain http works only for this device and private network addresses.',
  official: 'That address belongs to Ruvo Cloud. Choose Ruvo Cloud instead.',
  unreachable: 'Can’t reach that server. Check the address and that the server is running.',
  redirected: 'That address forwards to another one. Enter the final address instead.',
  notRuvo: 'There’s no Ruvo server at that address.',
  badEndpoints:
    'That server’s addresses aren’t safe to use. Ask the person who runs it to check its settings.',
  failed: 'Couldn’t change the server. Try again.',
  noHttp: 'Phones block plain http, even on a private network. Set up https on your server to use it here.',
};

export const problemOf = (error: unknown): ServerProblem =>
  error instanceof ServerError ? error.code : 'failed';

/** A server's address as people say it. */
export const hostOf = (origin: string) => origin.replace(/^https?:\/\//, '').replace(/\/.*$/, '');
