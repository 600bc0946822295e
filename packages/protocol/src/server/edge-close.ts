/** The close codes with which the edge ends a socket. */
export const EDGE_CLOSE = {
  replaced: 4001,
  sleeping: 4002,
  revoked: 4003,
  tokenExpired: 4004,
  rateLimited: 1008,
} as const;
