/*
 * Tests the way from a typed origin to the endpoints an app may use. The first group runs
 * discoverServer against scripted answers and looks at the request, the error codes and the time
 * limit. The second calls validateDiscovery directly with documents that claim too much, and the
 * last test sends a stored choice through the same checks.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { scriptedFetch } from '../testing/scripted-fetch';
import { discoverServer, restoreServerChoice, validateDiscovery } from './server-discovery';

/**
 * A private address over http: plain endpoints are allowed from here, as long as they are nearby
 * too.
 */
const HOME = 'http://192.168.1.20:8080';
/**
 * A valid document on purpose untidy, with trailing slashes and a ws scheme, so that the tests see
 * these normalised. Each test overrides only what it is about.
 */
const document = (changes: object = {}) => ({
  service: 'ruvo',
  edition: 'self-hosted',
  version: '1.2.3',
  apiUrl: `${HOME}/api/`,
  edgeUrl: 'ws://192.168.1.20:8080/ws/',
  webUrl: HOME,
  needsSetup: false,
  ...changes,
});

/** An answer as it arrives at the asked address. */
const at = (url: string, response: Response) => Object.defineProperty(response, 'url', { value: url });
const discover = (response: (url: string) => Response) =>
  discoverServer(HOME, scriptedFetch(({ url }) => response(url)).http);

describe('asking a server who it is', () => {
  // The time limit test installs fake timers; left in place, they would stop the clock for the
  // tests after it.
  afterEach(() => void vi.useRealTimers());

  test('gives its addresses in one form, and nothing of the user away', async () => {
    const { http, calls } = scriptedFetch(({ url }) => at(url, Response.json(document())));
    expect(await discoverServer(HOME, http)).toEqual({
      origin: HOME,
      apiUrl: `${HOME}/api`,
      edgeUrl: `${HOME}/ws`,
      webUrl: HOME,
      edition: 'self-hosted',
      version: '1.2.3',
      needsSetup: false,
      otherHosts: [],
      insecure: true,
    });
    expect(calls[0]?.init).toMatchObject({
      redirect: 'manual',
      credentials: 'omit',
      cache: 'no-store',
      referrerPolicy: 'no-referrer',
    });
  });

  // The 302 is caught by its status, the followed redirect by a final address that differs from
  // the asked one. The endless document is 16,383 letters and two quotes, one character over the
  // limit of 16,384.
  test.each<[string, string, (url: string) => Response]>([
    ['redirected', 'an unfollowed redirect', (url) => at(url, new Response(null, { status: 302 }))],
    ['redirected', 'a followed one', () => at('https://elsewhere.org/', Response.json(document()))],
    ['notRuvo', 'no such page', (url) => at(url, new Response(null, { status: 404 }))],
    ['unreachable', 'a failing server', (url) => at(url, new Response(null, { status: 503 }))],
    ['notRuvo', 'a page instead of a document', (url) => at(url, new Response('<html>'))],
    ['notRuvo', 'a document without end', (url) => at(url, new Response(`"${'a'.repeat(16_383)}"`))],
    ['notRuvo', 'another service', (url) => at(url, Response.json(document({ service: 'other' })))],
    [
      'unreachable',
      'no connection',
      () => {
        // Not a ServerError, so discoverServer turns it into "unreachable".
        throw new TypeError('Network request failed');
      },
    ],
  ])('fails as %s on %s', async (code, _, response) => {
    await expect(discover(response)).rejects.toMatchObject({ name: 'ServerError', code });
  });

  test('waits ten seconds at most', async () => {
    vi.useFakeTimers();
    // Settles only when the signal aborts, so the test also shows that the limit reaches the
    // request.
    const silent = (_: string, init?: RequestInit) =>
      new Promise<Response>((_resolve, reject) => {
        init?.signal?.addEventListener('abort', () => reject(init.signal?.reason));
      });
    // The expectation is attached before the clock moves, or the rejection would come with nobody
    // handling it. Awaiting it here would hang, as the fake time stands still until the next line.
    const failed = expect(discoverServer(HOME, silent)).rejects.toMatchObject({ code: 'unreachable' });
    await vi.advanceTimersByTimeAsync(10_000);
    await failed;
  });
});

describe('what a server may say', () => {
  test.each([
    [
      'an unencrypted endpoint behind an encrypted address',
      'https://ruvo.example.org',
      'http://api.example.org',
    ],
    ['an unencrypted endpoint out there', HOME, 'http://203.0.113.5'],
    ['this device, from the network', HOME, 'http://127.0.0.1:3001'],
    ['this device, from out there', 'https://ruvo.example.org', 'https://localhost'],
    ['the local network, from out there', 'https://ruvo.example.org', 'https://10.0.0.1'],
    ['the built-in service', 'https://ruvo.example.org', 'https://api.ruvo.ai'],
    ['a socket address for calls', HOME, 'ws://192.168.1.20:8080'],
    ['no address', HOME, undefined],
  ])('is not %s', (_, origin, apiUrl) => {
    // The other two endpoints are the origin itself, which passes, so only apiUrl can cause the
    // error.
    const others = { edgeUrl: origin, webUrl: origin };
    expect(() => validateDiscovery(document({ ...others, apiUrl }), origin)).toThrow('badEndpoints');
  });

  test('names the hosts beyond the typed one', () => {
    // The api host is a subdomain of the typed one and isn't listed. The other two share a host
    // and port, which is listed once.
    const urls = {
      apiUrl: 'https://api.example.org',
      edgeUrl: 'wss://edge.other.org:444',
      webUrl: 'https://edge.other.org:444/app',
    };
    const found = validateDiscovery(document(urls), 'https://example.org');
    expect(found).toMatchObject({ otherHosts: ['edge.other.org:444'], insecure: false });
    // The socket scheme becomes its http counterpart, while the unusual port stays.
    expect(found.edgeUrl).toBe('https://edge.other.org:444');

    const local = document({
      apiUrl: 'http://127.0.0.1:3001',
      edgeUrl: 'ws://localhost:3000',
      webUrl: 'http://localhost:3000',
    });
    expect(validateDiscovery(local, 'http://localhost:3000').otherHosts).toEqual(['127.0.0.1:3001']);
  });

  test('is cut and read strictly', () => {
    // Only the boolean true asks for setup; the text "true" doesn't.
    const found = validateDiscovery(document({ version: 'v'.repeat(50), needsSetup: 'true' }), HOME);
    expect(found).toMatchObject({ version: 'v'.repeat(40), needsSetup: false });
  });
});

test('a stored choice is checked again before it is used', () => {
  const { apiUrl, edgeUrl, webUrl } = document();
  const choice = { origin: HOME, apiUrl, edgeUrl, webUrl };
  const restored = { origin: HOME, apiUrl: `${HOME}/api`, edgeUrl: `${HOME}/ws`, webUrl: HOME };
  // A choice may be stored as JSON text or as an object, and both come back normalised.
  expect(restoreServerChoice(JSON.stringify(choice))).toEqual(restored);
  expect(restoreServerChoice(choice)).toEqual(restored);
  // In turn: two texts that aren't JSON, no choice at all, an origin not in its normal form
  // because of the slash, and an unencrypted endpoint outside the local network. Each gives null
  // instead of an error.
  for (const stored of [
    `${HOME}/`,
    '{',
    null,
    { ...choice, origin: `${HOME}/` },
    { ...choice, apiUrl: 'http://203.0.113.5' },
  ]) {
    expect(restoreServerChoice(stored)).toBeNull();
  }
});
