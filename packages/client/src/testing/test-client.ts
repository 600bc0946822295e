import type { AuthResponse, ClientOptions } from '../client-options';
import { TOKENS_KEY } from '../constants';
import { memoryStore } from '../sign-in/memory-store';
import { ManualClock } from './manual-clock';

export const API = 'https://api.test';
export const EDGE = 'https://edge.test';

/** What every test client needs; keys sign in a way that a test can read. */
export function testOptions(options: Partial<ClientOptions> = {}) {
  return {
    apiUrl: API,
    edgeUrl: EDGE,
    store: memoryStore(),
    deviceKey: async () => ({ publicKey: 'public-key', sign: (text: string) => `signed(${text})` }),
    device: { name: 'Test phone', platform: 'android' as const },
    clock: new ManualClock(),
    random: () => 0.5,
    peerHost: {},
    ...options,
  };
}

export const authResponse = (name = 'first', expiresIn = 3600): AuthResponse => ({
  accessToken: `access-${name}`,
  refreshToken: `refresh-${name}`,
  expiresIn,
  device: { id: 'device-1' },
  user: { id: `user-${name}`, email: 'ann@example.com' },
});

/** A store in which an earlier start of the app left tokens. */
export async function signedInStore(expiresAt: number, store = memoryStore()) {
  const tokens = { accessToken: 'access-old', refreshToken: 'refresh-old', deviceId: 'device-1', expiresAt };
  await store.set(TOKENS_KEY, JSON.stringify(tokens));
  return store;
}
