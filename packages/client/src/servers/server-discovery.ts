// Finds out whether a Ruvo server answers at an address, and where its parts are.

import type { Edition } from '@ruvo/protocol/server/self-hosted';
import { isRecord, isText, recordOf } from '@ruvo/protocol/values/json-record';
import { withTimeLimit } from '../calls/time-limit';
import type { Fetch } from '../client-options';
import { systemClock } from '../clock';
import { ipv4 } from './ip-addresses';
import {
  type Address,
  isLoopbackHost,
  isNearbyHost,
  isOfficialHost,
  isPrivateHost,
  parseAddress,
  parseServerAddress,
  ServerError,
} from './server-address';

export const DISCOVERY_PATH = '/.well-known/ruvo.json';
const DISCOVERY_LIMIT_MS = 10_000;
const DOCUMENT_MAX = 16_384;
const VERSION_MAX = 40;

/** A server's addresses, each without a trailing "/". */
export interface ServerEndpoints {
  origin: string;
  apiUrl: string;
  edgeUrl: string;
  webUrl: string;
}

export interface ServerDiscovery extends ServerEndpoints {
  edition: Edition;
  version: string;
  /** Somebody has to finish its setup in a browser first. */
  needsSetup: boolean;
  /** Hosts beyond the typed one that the server uses. */
  otherHosts: string[];
  /** Some of the traffic would be unencrypted. */
  insecure: boolean;
}

export async function discoverServer(
  origin: string,
  http: Fetch = fetch,
  limitMs = DISCOVERY_LIMIT_MS,
): Promise<ServerDiscovery> {
  try {
    const document = await withTimeLimit(systemClock, limitMs, (signal) =>
      fetchDocument(origin, http, signal),
    );
    return validateDiscovery(document, origin);
  } catch (error) {
    throw error instanceof ServerError ? error : new ServerError('unreachable');
  }
}

async function fetchDocument(origin: string, http: Fetch, signal: AbortSignal): Promise<unknown> {
  const url = origin + DISCOVERY_PATH;
  const response = await http(url, {
    headers: { accept: 'application/json' },
    redirect: 'manual',
    credentials: 'omit',
    cache: 'no-store',
    referrerPolicy: 'no-referrer',
    signal,
  });
  if (wasRedirected(response, url)) throw new ServerError('redirected');
  if (!response.ok) throw new ServerError(response.status >= 500 ? 'unreachable' : 'notRuvo');
  const text = await response.text();
  if (text.length > DOCUMENT_MAX) throw new ServerError('notRuvo');
  try {
    return JSON.parse(text);
  } catch {
    throw new ServerError('notRuvo');
  }
}

/** Whoever can redirect the request could send the app to a server that the user never named. */
const wasRedirected = ({ type, redirected, status, url }: Response, asked: string) =>
  type === 'opaqueredirect' || redirected || (status >= 300 && status < 400) || (url !== '' && url !== asked);

/** Checks what a server says of itself against the address at which it was found. */
export function validateDiscovery(document: unknown, origin: string): ServerDiscovery {
  const home = parseAddress(origin);
  if (!home) throw new ServerError('invalid');
  const { service, edition, version, needsSetup, apiUrl, edgeUrl, webUrl } = Array.isArray(document)
    ? {}
    : recordOf(document);
  if (service !== 'ruvo' || (edition !== 'cloud' && edition !== 'self-hosted'))
    throw new ServerError('notRuvo');

  const api = endpoint(apiUrl, home, ['https', 'http']);
  const edge = endpoint(edgeUrl, home, ['wss', 'ws', 'https', 'http']);
  const web = endpoint(webUrl, home, ['https', 'http']);
  const all = [api, edge, web];
  return {
    origin,
    apiUrl: httpUrl(api),
    edgeUrl: httpUrl(edge),
    webUrl: httpUrl(web),
    edition,
    version: typeof version === 'string' ? version.slice(0, VERSION_MAX) : '',
    needsSetup: needsSetup === true,
    otherHosts: [...new Set(all.filter((address) => !belongsTo(address, home)).map(({ host }) => host))],
    insecure: [home, ...all].some(isPlain),
  };
}

/** The server chosen earlier, checked again as if it had just been typed; null when it won't do any more. */
export function restoreServerChoice(stored: unknown): ServerEndpoints | null {
  try {
    const choice: unknown = typeof stored === 'string' ? JSON.parse(stored) : stored;
    if (!isRecord(choice) || !isText(choice.origin)) return null;
    if (parseServerAddress(choice.origin).origin !== choice.origin) return null;
    const document = { service: 'ruvo', edition: 'self-hosted', ...choice };
    const { origin, apiUrl, edgeUrl, webUrl } = validateDiscovery(document, choice.origin);
    return { origin, apiUrl, edgeUrl, webUrl };
  } catch {
    return null;
  }
}

function endpoint(url: unknown, home: Address, schemes: Address['scheme'][]): Address {
  const address = typeof url === 'string' ? parseAddress(url) : null;
  if (!address || !schemes.includes(address.scheme) || !isReachableFrom(home, address)) {
    throw new ServerError('badEndpoints');
  }
  return address;
}

/**
 * A server on the internet may not point the app to this device or its network, and a server with encryption may not
 * point it to one without.
 */
function isReachableFrom(home: Address, address: Address): boolean {
  const { hostname } = address;
  if (isOfficialHost(hostname)) return false;
  if (isPlain(address) && !(isPlain(home) && isNearbyHost(hostname))) return false;
  if (isLoopbackHost(hostname)) return isLoopbackHost(home.hostname);
  return !isPrivateHost(hostname) || isNearbyHost(home.hostname);
}

const isPlain = ({ scheme }: Address) => scheme === 'http' || scheme === 'ws';

function belongsTo({ hostname }: Address, home: Address): boolean {
  if (hostname === home.hostname) return true;
  const isName = !home.hostname.startsWith('[') && !ipv4(home.hostname);
  const hasSubdomains = isName && (home.hostname.includes('.') || home.hostname === 'localhost');
  return hasSubdomains && hostname.endsWith(`.${home.hostname}`);
}

const httpUrl = (address: Address) =>
  `${isPlain(address) ? 'http' : 'https'}://${address.host}${address.path.replace(/\/+$/, '')}`;
