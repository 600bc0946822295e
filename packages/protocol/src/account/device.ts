import { z } from 'zod';

export const Platform = z.enum(['ios', 'android', 'web', 'desktop', 'node', 'browser']);
export type Platform = z.infer<typeof Platform>;

/** How a device presents itself when it signs in. */
export const DeviceInfo = z.object({
  name: z.string().min(1).max(80),
  platform: Platform,
  publicKey: z.string().regex(/^[A-Za-z0-9_-]{43}$/, 'base64url Ed25519 public key'),
});
export type DeviceInfo = z.infer<typeof DeviceInfo>;
