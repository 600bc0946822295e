// Reads the address of a server as a person types it. All rules are rules on text: no name is resolved.

import { anyIpv4, ipv4, ipv6 } from './ip-addresses';

/** The domains of the built-in service: nobody else's server has an address there. */
export const OFFICIAL_DOMAINS = ['ruvo.ai'];

export type ServerErrorCode =
  'empty' | 'invalid' | 'official' | 'insecure' | 'redirected' | 'unreachable' | 'notRuvo' | 'badEndpoints';

/** Why an address can't be used; whoever shows it has a sentence for each code. */
export class ServerError extends Error {
  override readonly name = 'ServerError';

  constructor(readonly code: ServerErrorCode) {
    super(code);
  }
}

export interface Address {
  scheme: 'http' | 'https' | 'ws' | 'wss';
  hostname: string;
  /** The host name, and the port unless it is the scheme's own. */
  host: string;
  path: string;
}

const ADDRESS_MAX = 300;
const HOSTNAME_MAX = 253;
const ORIGIN = /^(https?|wss?):\/\/(\[[\da-f:]{2,39}\]|[\w.-]+)(?::(\d{1,5}))?$/;
const PATH = /^(?:\/[\w.~/-]*)?$/;
const LABEL = /^(?!-)[\w-]{1,63}(?<!-)$/;
const NUMBER_LABEL = /^(?:\d+|0x[\da-f]*)$/;

export function parseAddress(text: string): Address | null {
  if (text.length > ADDRESS_MAX) return null;
  const pathAt = text.indexOf('/', text.indexOf('://') + 3);
  const path = pathAt < 0 ? '' : text.slice(pathAt);
  const origin = text.slice(0, text.length - path.length).toLowerCase();
  const match = ORIGIN.exec(origin);
  if (!match) return null;
  const [, , hostname = '', port] = match;
  const scheme = match[1] as Address['scheme'];
  if (!isHostname(hostname) || !isPath(path)) return null;
  if (port === undefined) return { scheme, hostname, host: hostname, path };

  const number = Number(port);
  if (number < 1 || number > 65_535) return null;
  const host = number === defaultPort(scheme) ? hostname : `${hostname}:${number}`;
  return { scheme, hostname, host, path };
}

/** The server that a person means. Only machines nearby may be reached without encryption. */
export function parseServerAddress(typed: string): { origin: string; host: string; insecure: boolean } {
  const text = typed.trim();
  if (!text) throw new ServerError('empty');
  const address = parseTyped(text);
  if (address?.scheme !== 'http' && address?.scheme !== 'https') throw new ServerError('invalid');

  const { scheme, hostname, host } = address;
  const insecure = scheme === 'http';
  if (isOfficialHost(hostname)) throw new ServerError('official');
  if (insecure && !isNearbyHost(hostname)) throw new ServerError('insecure');
  return { origin: `${scheme}://${host}`, host, insecure };
}

function parseTyped(text: string): Address | null {
  if (/^[a-z][a-z\d+.-]*:\/\//i.test(text)) return parseAddress(text);
  const address = parseAddress(`https://${text}`);
  // Machines nearby rarely have a certificate.
  return address && isNearbyHost(address.hostname) ? parseAddress(`http://${text}`) : address;
}

/** This very machine. */
export function isLoopbackHost(hostname: string): boolean {
  if (hostname === 'localhost' || hostname.endsWith('.localhost')) return true;
  const first = anyIpv4(hostname)?.[0];
  // "0.0.0.0" leads here as well, and so does "[::1]", which begins with zeros.
  return first === 127 || first === 0;
}

/** A machine of the local network. */
export function isPrivateHost(hostname: string): boolean {
  const [a, b = 0] = anyIpv4(hostname) ?? [];
  if (a === 10 || (a === 172 && b >= 16 && b <= 31) || (a === 192 && b === 168)) return true;
  // The private and the link-local addresses of IPv6: fc00::/7 and fe80::/10.
  return /^\[f(?:[cd][\da-f]|e[89ab])[\da-f]:/.test(hostname);
}

export const isNearbyHost = (hostname: string) => isLoopbackHost(hostname) || isPrivateHost(hostname);

export const isOfficialHost = (hostname: string) =>
  OFFICIAL_DOMAINS.some((domain) => hostname === domain || hostname.endsWith(`.${domain}`));

const defaultPort = (scheme: Address['scheme']) => (scheme === 'https' || scheme === 'wss' ? 443 : 80);

function isHostname(hostname: string): boolean {
  if (hostname.startsWith('[')) return ipv6(hostname) !== null;
  const labels = hostname.split('.');
  if (hostname.length > HOSTNAME_MAX || !labels.every((label) => LABEL.test(label))) return false;
  // Browsers read a name that ends in a number as an IPv4 address: "2130706433" is 127.0.0.1.
  return !NUMBER_LABEL.test(labels.at(-1) ?? '') || ipv4(hostname) !== null;
}

const isPath = (path: string) =>
  PATH.test(path) && !path.split('/').some((segment) => segment === '.' || segment === '..');
