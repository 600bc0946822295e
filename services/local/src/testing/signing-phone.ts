import { randomBytes } from 'node:crypto';
import { OstrelClient } from '@ruvo/client/ostrel-client';
import { deviceKeyFromSeed } from '@ruvo/client/sign-in/device-key';
import { memoryStore } from '@ruvo/client/sign-in/memory-store';

export const newKey = () => deviceKeyFromSeed(randomBytes(32));

/** A phone whose owner has signed in by `enter`, with a key that approves in their name. */
export async function signingPhone<T>(url: string, enter: (client: OstrelClient) => Promise<T>) {
  const key = newKey();
  const client = new OstrelClient({
    apiUrl: url,
    edgeUrl: url,
    store: memoryStore(),
    deviceKey: async () => key,
    device: { name: 'Test phone', platform: 'android' },
    peerHost: {},
  });
  const entered = await enter(client);
  const signing = newKey();
  await client.registerPaymentKey(signing.publicKey);
  return { client, signing, entered };
}
