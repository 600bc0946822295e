/*
 * Checks the text encoding of keys, the device's signing key and the separation of stored keys by
 * server. Expected values come from the platform's own encoder, a published Ed25519 example and a
 * fixed scope prefix, so an error shared by encoder and decoder can't pass unnoticed. Storage is
 * in memory and seeds are fixed, which makes each run repeatable.
 */
import { describe, expect, test } from 'vitest';
import { b64url, fromB64url } from './base64url';
import { DEVICE_KEY, deviceKeyFromSeed, loadOrCreateDeviceKey, verify } from './device-key';
import { memoryStore } from './memory-store';
import { scopedStore, serverScope } from './scoped-store';

test('base64url agrees with the platform for every length and byte', () => {
  for (let length = 0; length < 40; length++) {
    const bytes = Uint8Array.from({ length }, (_, i) => (i * 89 + length * 7) & 255);
    const text = b64url(bytes);
    expect(text).toBe(Buffer.from(bytes).toString('base64url'));
    expect(fromB64url(text)).toEqual(bytes);
    expect(fromB64url(Buffer.from(bytes).toString('base64'))).toEqual(bytes);
  }
  // One character carries six bits, too few for a byte, so nothing comes out and nothing is
  // thrown.
  expect(fromB64url('A')).toEqual(new Uint8Array());
  // Padding is cut off at the end of the text only, so "=" in the middle fails like any foreign
  // character.
  for (const text of ['a b', 'a=b', 'ä']) expect(() => fromB64url(text)).toThrow('bad base64url');
});

describe('the device key', () => {
  const seed = Uint8Array.from({ length: 32 }, (_, i) => i);

  // The key pair that RFC 8032 gives as its first test.
  test('is an Ed25519 key', () => {
    const rfc = Buffer.from('9d61b19deffd5a60ba844af492ec2cc44449c5697b326919703bac031cae7f60', 'hex');
    const publicKey = Buffer.from('d75a980182b10ab7d54bfed3c964073a0ee172f3daa62325af021a68f707511a', 'hex');
    expect(deviceKeyFromSeed(rfc).publicKey).toBe(publicKey.toString('base64url'));
  });

  test('signs what it alone can sign', () => {
    const { publicKey, sign } = deviceKeyFromSeed(seed);
    const signature = sign('refresh:é:1');
    expect(signature).toHaveLength(86);
    expect(verify(publicKey, 'refresh:é:1', signature)).toBe(true);
    expect(verify(publicKey, 'refresh:é:2', signature)).toBe(false);
    // The space makes decoding throw, which `verify` turns into false.
    expect(verify(publicKey, 'refresh:é:1', 'no signature')).toBe(false);
  });

  test('is made once and never replaced, even when it cannot be read', async () => {
    const store = memoryStore();
    const first = await loadOrCreateDeviceKey(store, () => seed);
    const second = await loadOrCreateDeviceKey(store, () => new Uint8Array(32));
    expect(second.publicKey).toBe(first.publicKey);

    // Five characters decode to three bytes, and Ed25519 refuses a seed that isn't 32 bytes long.
    await store.set(DEVICE_KEY, 'short');
    await expect(loadOrCreateDeviceKey(store, () => seed)).rejects.toThrow();
    expect(await store.get(DEVICE_KEY)).toBe('short');
  });
});

test('each chosen server has keys of its own, the built-in service has the plain ones', async () => {
  const server = { origin: 'a', apiUrl: 'b', edgeUrl: 'c' };
  // Pinned because a different prefix would leave everything stored under the old one out of
  // reach.
  expect(serverScope(server)).toBe('srv.ea7fb08b7a2dc4619ffb7c7bb38d95a2.');

  const store = memoryStore();
  await scopedStore(store, server).set('key', 'theirs');
  await scopedStore(store, null).set('key', 'plain');
  expect(await store.get('srv.ea7fb08b7a2dc4619ffb7c7bb38d95a2.key')).toBe('theirs');
  expect(await store.get('key')).toBe('plain');
});
