// Who may talk to the service. A browser lets any site call this machine, also by a name of its own that leads here.

import type { IncomingMessage } from 'node:http';
import { isLoopbackHost, isNearbyHost, parseAddress } from '@ruvo/client/servers/server-address';
import type { Middleware } from './app';
import { Refusal } from './refusal';

/** Whether the address that was called is such a one, and that of the page which calls, if one does. */
function areBoth(isSuch: (hostname: string) => boolean, { headers: { host, origin } }: IncomingMessage) {
  const isIt = (address: string) => isSuch(parseAddress(address)?.hostname ?? '');
  return isIt(`http://${host}`) && (origin === undefined || isIt(origin));
}

/** From this machine or its network, such as a phone. Some networks give their machines public addresses. */
export const isNearby = (request: IncomingMessage) =>
  areBoth(
    (hostname) => isNearbyHost(hostname) || hostname === request.socket.localAddress?.replace('::ffff:', ''),
    request,
  );

const OWN_ADDRESS = /^(?:::1$|(?:::ffff:)?127\.)/;

/** From this very machine. */
export const isOwn = (request: IncomingMessage) =>
  areBoth(isLoopbackHost, request) && OWN_ADDRESS.test(request.socket.remoteAddress ?? '');

export const only =
  (mayCall: (request: IncomingMessage) => boolean): Middleware =>
  (c, next) => {
    if (mayCall(c.env.incoming)) return next();
    throw new Refusal(403, 'forbidden', 'This service is for this machine and its network.');
  };
