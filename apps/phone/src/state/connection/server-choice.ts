// Which server the app talks to: the one of the build, or a self-hosted one that the user chose. A new choice takes effect
// with a restart of the app, so data of two servers never mixes.

import type { ServerEndpoints } from '@ruvo/client/servers/server-discovery';
import { restoreServerChoice } from '@ruvo/client/servers/server-discovery';
import { platformPeers } from '@ruvo/client/sign-in/peers';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { buildConfig } from '#/platform/build-config';
import { keyValueStore } from '#/platform/key-value-store';
import { reloadApp } from '#/platform/reload';
import { SERVER_KEY } from '#/state/storage/device-keys';

const withoutSlash = (url = '') => url.replace(/\/$/, '');

/** Read them at each use: the stored choice replaces both at start. */
export let API_URL = withoutSlash(buildConfig.apiUrl);
export let EDGE_URL = withoutSlash(buildConfig.edgeUrl);

export const PLAIN_HTTP = API_URL.startsWith('http://');
export const IS_E2E = Boolean(buildConfig.e2e);
export const IOS_PUSH = Boolean(buildConfig.iosPush);

let chosen: ServerEndpoints | null = null;
let selfHosted = false;

/** Null for the built-in service. */
export const currentServer = () => chosen;
export const isSelfHosted = () => selfHosted;

/** Settles once the stored choice is in force. Never fails: without a sound choice the built-in service stays. */
export const serverReady: Promise<void> = applyStoredChoice().catch(() => {});

async function applyStoredChoice() {
  const read = () => keyValueStore.get(SERVER_KEY);
  // Without the choice, the next password would go to another server.
  const stored = await read().catch(read);
  const { server, edition } = recordOf(JSON.parse(stored ?? 'null'));
  const endpoints = server ? restoreServerChoice(server) : null;
  // A build for encrypted servers talks to no other.
  if (!endpoints || (endpoints.origin.startsWith('http://') && !PLAIN_HTTP)) return;
  chosen = endpoints;
  selfHosted = edition === 'self-hosted';
  setEndpoints(endpoints.apiUrl, endpoints.edgeUrl);
}

export function setEndpoints(apiUrl: string, edgeUrl: string) {
  API_URL = apiUrl;
  EDGE_URL = edgeUrl;
}

/** Tabs share what is stored: one that stayed with another server would send there what was written for this one. */
platformPeers().openChannel?.(SERVER_KEY, () => void reloadApp('server changed'));
