// What travels on the realtime socket between a signed-in device and the edge, and the socket's limits.

import { z } from 'zod';

const FrameChannel = z.enum([
  'rpc',
  'events',
  'presence',
  'hands',
  'vault',
  'push-ack',
  'ping',
  'pong',
  'auth',
]);

export const ClientFrame = z.object({
  ch: FrameChannel,
  id: z.string().optional(),
  kind: z.string(),
  body: z.unknown().optional(),
});
export type ClientFrame = z.infer<typeof ClientFrame>;

/** Body of "auth" / "token": the new access token, sent whenever it changes while the socket is open. */
export const AuthTokenBody = z.object({ token: z.string().min(10).max(8192) });
export type AuthTokenBody = z.infer<typeof AuthTokenBody>;

/**
 * Body of "presence" / "foreground". Invalid values don't make it fail: the device then counts as being in the
 * background.
 */
export const ForegroundBody = z.object({
  foreground: z.boolean().catch(false),
  viewing: z.string().min(1).max(200).nullish().catch(undefined),
});
export type ForegroundBody = z.infer<typeof ForegroundBody>;

export const CLIENT_FRAME_MAX_BYTES = 1_048_576;
export const CLIENT_MSG_PER_SEC = 40;
export const EDGE_SOCKET_MSG_PER_SEC = 50;
export const RECONNECT_GRACE_S = 45;
export const VIEWING_REPEAT_S = 60;
export const VIEWING_TTL_S = 90;
export const PRESENCE_OFFLINE_DEBOUNCE_MS = 5000;
export const PRESENCE_ONLINE_TTL_S = 360;

export const presenceOnlineKey = (a: string, b: string) => `${a}:online:${b}`;
export const presenceEdgeMarkerKey = (a: string) => `${a}:online:_edge`;

/** The JSON-RPC methods of the phone-tool protocol, which rides on the "hands" channel. */
export const HANDS_METHODS = [
  'node.register',
  'node.heartbeat',
  'node.info',
  'node.status',
  'node.attention',
  'node.stop',
  'tool.stream',
  'tool.result',
  'approval.request',
  'approval.cancel',
  'policy.get',
  'node.ping',
  'tool.invoke',
  'tool.cancel',
  'approval.resolve',
  'coder.detect',
  'device.offline',
  'node.revoked',
] as const;

export const HANDS_ERROR = { instanceUnavailable: -32003, deviceOffline: -32004 } as const;
