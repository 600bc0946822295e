// The realtime socket: one for each connected device, open for as long as its sign-in holds.

import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { EDGE_CLOSE } from '@ruvo/protocol/server/edge-close';
import {
  AuthTokenBody,
  CLIENT_FRAME_MAX_BYTES,
  CLIENT_MSG_PER_SEC,
  ClientFrame,
  ForegroundBody,
} from '@ruvo/protocol/server/frames';
import { parseJson } from '@ruvo/protocol/values/json-record';
import { type WebSocket, WebSocketServer } from 'ws';
import { z } from 'zod';
import { isNearby } from './callers';
import { instanceOf } from './instance';
import { hearPhone } from './phone-calls';
import type { SignIn } from './sign-ins';
import type { AccountSocket, World } from './world';

/** All frames that devices may send. Any other closes the socket, so that mistakes of the client show. */
const SentFrame = z.discriminatedUnion('ch', [
  ClientFrame.extend({ ch: z.literal('ping'), kind: z.literal('ping') }),
  ClientFrame.extend({ ch: z.literal('presence'), kind: z.literal('foreground'), body: ForegroundBody }),
  ClientFrame.extend({ ch: z.literal('auth'), kind: z.literal('token'), body: AuthTokenBody }),
  ClientFrame.extend({
    ch: z.literal('hands'),
    kind: z.literal('rpc'),
    body: z.looseObject({ jsonrpc: z.literal('2.0') }),
  }),
]);

/**
 * The close code for a message that fails SentFrame.
 */
const NOT_A_FRAME = 1007;

/** Returns the function that answers requests to open a socket. */
export function sockets(world: World) {
  // With noServer the library opens no port of its own: connections come in through the function
  // returned below.
  const server = new WebSocketServer({
    noServer: true,
    maxPayload: CLIENT_FRAME_MAX_BYTES,
    // The reply names "bearer" alone, so the token that was offered beside it isn't sent back in
    // the response headers.
    handleProtocols: (offered) => offered.has('bearer') && 'bearer',
  });
  // When the world ends, connections are cut without waiting for a closing handshake from the
  // devices.
  world.ended.addEventListener('abort', () => {
    for (const socket of server.clients) socket.terminate();
  });

  return (request: IncomingMessage, connection: Duplex, head: Buffer) => {
    // False means no refusal. A caller that isn't nearby gets 403 whatever the path. The address
    // must match exactly, so "/v1/connect?x=1" gets 404.
    const refusal = isNearby(request) ? request.url !== '/v1/connect' && '404 Not Found' : '403 Forbidden';
    if (refusal) {
      // At this point the connection is still a bare stream with no response object, so the HTTP
      // answer is written by hand.
      connection.end(`HTTP/1.1 ${refusal}\r\nconnection: close\r\n\r\n`);
      return;
    }
    // The access token is the second protocol that the client offers, after "bearer".
    const token = request.headers['sec-websocket-protocol']?.split(/\s*,\s*/)[1] ?? '';
    // The handshake is completed before the token is checked, because a refusal then reaches the
    // client as a close code. Browsers don't show a page the HTTP status of a failed handshake.
    server.handleUpgrade(request, connection, head, (socket) => {
      const access = world.signIns.check(token);
      if (typeof access === 'string') socket.close(REFUSED[access]);
      else serve(world, socket, access);
    });
  };
}

/**
 * Keyed by the strings that `signIns.check` returns in place of a sign-in.
 */
const REFUSED = { expired: EDGE_CLOSE.tokenExpired, unknown: EDGE_CLOSE.revoked };

/**
 * Ties an open connection to its account. The rest of the program sees the wrapper, which turns
 * frames into JSON. The same object must be added and later deleted, or closed sockets would stay
 * in the account's set.
 */
function serve(world: World, socket: WebSocket, { account, device }: SignIn) {
  const accountSocket: AccountSocket = {
    device,
    send: (frame) => socket.send(JSON.stringify(frame)),
    close: (code) => socket.close(code),
  };
  account.sockets.add(accountSocket);
  socket.on('close', () => account.sockets.delete(accountSocket));
  accountSocket.send({ ch: 'events', kind: 'subscribed' });
  accountSocket.send({ ch: 'presence', kind: 'instance', body: instanceOf(account) });

  let second = 0;
  let frames = 0;
  socket.on('message', (data) => {
    // The limit counts per whole second of the clock: messages at 10.9 s and 11.1 s fall into
    // different seconds, so the second one starts again at 1. Counting comes before parsing, so
    // malformed messages use up the limit too.
    const now = Math.floor(Date.now() / 1000);
    frames = now === second ? frames + 1 : 1;
    second = now;
    if (frames > CLIENT_MSG_PER_SEC) return socket.close(EDGE_CLOSE.rateLimited);

    const frame = SentFrame.safeParse(parseJson(String(data))).data;
    if (!frame) return socket.close(NOT_A_FRAME);
    if (frame.ch === 'ping') accountSocket.send({ ch: 'pong', kind: 'pong' });
    if (frame.ch === 'hands') hearPhone(account, accountSocket, frame.body);
    if (frame.ch === 'auth') {
      // A valid token gets no reply and leaves the socket open; a refused one closes it with the
      // same codes as at the opening.
      const access = world.signIns.check(frame.body.token);
      if (typeof access === 'string') socket.close(REFUSED[access]);
    }
  });
}
