import type { ServerDiscovery } from '@ruvo/client/servers/server-discovery';
import { platformPeers } from '@ruvo/client/sign-in/peers';
import { keyValueStore } from '#/platform/key-value-store';
import { reloadApp } from '#/platform/reload';
import { SERVER_KEY } from '#/state/storage/device-keys';

/** Stores the choice, null for the built-in service, and restarts the app. Fails when it can't be stored. */
export async function chooseServer(choice: Omit<ServerDiscovery, 'version'> | null): Promise<void> {
  if (choice) {
    const { origin, apiUrl, edgeUrl, webUrl, edition } = choice;
    const server = { origin, apiUrl, edgeUrl, webUrl };
    await keyValueStore.set(SERVER_KEY, JSON.stringify({ server, edition }));
  } else {
    await keyValueStore.remove(SERVER_KEY);
  }
  platformPeers()
    .openChannel?.(SERVER_KEY, () => {})
    .postMessage(null);
  await reloadApp('server changed');
}
