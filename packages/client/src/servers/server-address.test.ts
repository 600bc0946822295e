/*
 * Pins down which typed addresses are accepted, which error code the others get, and which hosts
 * count as this machine or the local network. The cases sit at the edges of the text rules, since
 * no name is resolved.
 */
import { expect, test } from 'vitest';
import {
  isLoopbackHost,
  isPrivateHost,
  OFFICIAL_DOMAINS,
  parseAddress,
  parseServerAddress,
  ServerError,
} from './server-address';

test.each([
  ['192.168.1.20:8080', 'http://192.168.1.20:8080', true],
  ['localhost', 'http://localhost', true],
  ['127.0.0.1:443/app', 'http://127.0.0.1:443', true],
  ['https://127.0.0.1:443/x', 'https://127.0.0.1', false],
  ['https://203.0.113.5', 'https://203.0.113.5', false],
  ['  Ruvo.Example.org/Path ', 'https://ruvo.example.org', false],
  ['HTTP://[fd00::1]:08080', 'http://[fd00::1]:8080', true],
])('reads %j as %s', (typed, origin, insecure) => {
  expect(parseServerAddress(typed)).toMatchObject({ origin, insecure });
});

test.each([
  ['   ', 'empty'],
  ['ws://192.168.1.20', 'invalid'],
  ['10.0.0', 'invalid'],
  ['192.168.01.20', 'invalid'],
  ['0x7f.1', 'invalid'],
  ['user@example.org', 'invalid'],
  ['example.org?x=1', 'invalid'],
  ['example.org/a/../b', 'invalid'],
  ['example.org.', 'invalid'],
  ['-a.example.org', 'invalid'],
  ['[fd00:1]', 'invalid'],
  ['[fd00::1::2]', 'invalid'],
  ['[fd000::1]', 'invalid'],
  ['example.org:0', 'invalid'],
  ['example.org:65536', 'invalid'],
  ['http://203.0.113.5', 'insecure'],
  [`api.${OFFICIAL_DOMAINS[0]}`, 'official'],
  [`https://${OFFICIAL_DOMAINS[0]}`, 'official'],
])('refuses %j as %s', (typed, code) => {
  // ServerError hands its code to Error as the message, so comparing the errors compares the
  // codes.
  expect(() => parseServerAddress(typed)).toThrow(new ServerError(code as ServerError['code']));
});

test('an address has limits', () => {
  const path = (length: number) => `https://example.org/${'a'.repeat(length)}`;
  expect(parseAddress(path(280))).not.toBeNull();
  expect(parseAddress(path(281))).toBeNull();
  expect(parseAddress(`https://${'a'.repeat(64)}.org`)).toBeNull();
});

// The last two groups hold the IPv4 address: cb00:7105 is 203.0.113.5.
test.each([
  ['0.0.0.0', true],
  ['127.9.0.1', true],
  ['[::]', true],
  ['[0:0:0:0:0:0:0:1]', true],
  ['[::ffff:7f00:1]', true],
  ['[::ffff:cb00:7105]', false],
  ['[1::7f00:1]', false],
])('%s is this very machine: %s', (host, isThis) => {
  expect(isLoopbackHost(host)).toBe(isThis);
});

// The second number must be 16 to 31 after 172, and c0a8:114 is 192.168.1.20.
test.each([
  ['172.15.0.1', false],
  ['172.16.0.1', true],
  ['172.31.0.1', true],
  ['172.32.0.1', false],
  ['[fe80::1]', true],
  ['[fec0::1]', false],
  ['[2001:db8::1]', false],
  ['[0:0::ffff:c0a8:114]', true],
  ['10.example.org', false],
])('%s is in the local network: %s', (host, inside) => {
  expect(isPrivateHost(host)).toBe(inside);
});
