// The short codes by which a computer or a browser asks to join the account, typed or in a link.

import { plainDigits } from '@ruvo/protocol/values/plain-digits';
import { OFFICIAL_DOMAINS } from '../servers/server-address';

/** Without letters and digits that look alike. */
export const PAIR_CODE_ALPHABET = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';
/** Where pairing starts in the web app, by path and in words. */
export const PAIR_PATH = '/app/devices';
export const PAIR_WHERE = 'Devices › Add a computer';
/** The hosts whose web links may carry a code. */
export const PAIR_LINK_HOSTS = OFFICIAL_DOMAINS.flatMap((domain) => [
  domain,
  `www.${domain}`,
  `api.${domain}`,
]);

/** The code as "ABCD-2345", or null. Only the server knows whether it exists. */
export function normalizePairCode(text: string): string | null {
  // Keyboards turn a hyphen into a longer dash, or have wide letters, and people write blanks.
  const code = plainDigits(text)
    .normalize('NFKC')
    .trim()
    .toUpperCase()
    .replace(/[\s\u2010-\u2015]+/g, (run) => (/\s/.test(run) ? '' : '-'));
  const [, start, end] = /^([A-Z2-9]{4})-?([A-Z2-9]{4})$/.exec(code) ?? [];
  return start && end ? `${start}-${end}` : null;
}

/** Reads a typed code, or the link in a QR code. Web links count from our hosts and `hosts` only. */
export function pairCodeFrom(text: string, hosts: readonly string[] = []): string | null {
  const typed = normalizePairCode(text);
  if (typed) return typed;
  const link = linkIn(text);
  const parameter = link && codeParameter(link, hosts);
  return parameter ? normalizePairCode(link.searchParams.get(parameter) ?? '') : null;
}

// The phone's engine has no `URL.canParse`.
function linkIn(text: string) {
  try {
    return new URL(text.trim());
  } catch {
    return null;
  }
}

function codeParameter({ protocol, host, hostname, pathname }: URL, hosts: readonly string[]) {
  const path = pathname.replace(/^\/+|\/$/g, '');
  if (protocol === 'ostrel:' || protocol === 'morvane:')
    return host === 'pair' || path === 'pair' ? 'code' : null;
  const isOurs = PAIR_LINK_HOSTS.includes(hostname) || hosts.includes(host) || hosts.includes(hostname);
  if (protocol !== 'https:' || !isOurs) return null;
  if (path === 'pair' || path === 'app/pair') return 'code';
  return path === 'app/connections' || path === 'app/devices' ? 'pair' : null;
}

export const pairWebLink = (base: string, code: string) =>
  `${base.replace(/\/+$/, '')}${PAIR_PATH}?pair=${encodeURIComponent(normalizePairCode(code) ?? code)}`;
