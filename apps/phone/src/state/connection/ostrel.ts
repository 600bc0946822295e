// The app's one client. Everything that reaches a server goes through it.

import type { KeyValueStore } from '@ruvo/client/client-options';
import { OstrelClient } from '@ruvo/client/ostrel-client';
import type { DeviceSigningKey } from '@ruvo/client/sign-in/device-key';
import { loadSigning } from '@ruvo/client/sign-in/load-signing';
import { platformPeers } from '@ruvo/client/sign-in/peers';
import { scopedStore } from '@ruvo/client/sign-in/scoped-store';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { clock } from '#/platform/clock';
import { reportedName } from '#/platform/device';
import { httpFetch } from '#/platform/http';
import { pageWhole } from '#/platform/page-whole';
import { randomBytes } from '#/platform/random';
import { sendingFetch } from '#/platform/sending-fetch';
import { streamKicks } from '#/platform/stream-kicks';
import { secretStore } from '#/state/storage/local-stores';
import { API_URL, currentServer, EDGE_URL, serverReady } from './server-choice';

/** Each server has its own secrets, so reading them waits until the chosen server is known. */
const serverSecrets = serverReady.then(() => scopedStore(secretStore, currentServer()));
const store: KeyValueStore = {
  get: async (key) => (await serverSecrets).get(key),
  set: async (key, value) => (await serverSecrets).set(key, value),
  delete: async (key) => (await serverSecrets).delete(key),
};

let key: Promise<DeviceSigningKey> | undefined;

/** The key by which this server knows the device. */
export function deviceKey(): Promise<DeviceSigningKey> {
  key ??= loadKey().catch((error) => {
    // The storage may only have been locked, or the connection lost.
    key = undefined;
    throw error;
  });
  return key;
}

async function loadKey(): Promise<DeviceSigningKey> {
  await pageWhole();
  const { loadOrCreateDeviceKey } = await loadSigning();
  const load = () => loadOrCreateDeviceKey(store, randomBytes);
  // Two tabs that open together must not make two keys.
  return platformPeers().exclusively?.('ostrel.deviceKey', load) ?? load();
}

const NAME_MAX = 80;

export const platform = 'android';
export const deviceName = cutText(reportedName || 'Android phone', NAME_MAX);

export const ostrel = new OstrelClient({
  get apiUrl() {
    return API_URL;
  },
  get edgeUrl() {
    return EDGE_URL;
  },
  store,
  deviceKey,
  device: { name: deviceName, platform },
  fetch: httpFetch,
  sendingFetch: (...call) => sendingFetch(...call),
  kicks: streamKicks,
  clock,
});
