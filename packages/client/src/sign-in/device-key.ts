// The device proves who it is with an Ed25519 key of its own, one for each server.

import { ed25519 } from '@noble/curves/ed25519.js';
import { utf8ToBytes } from '@noble/hashes/utils.js';
import type { KeyValueStore } from '../client-options';
import { b64url, fromB64url } from './base64url';

export const DEVICE_KEY = 'ostrel.deviceKey';

export interface DeviceSigningKey {
  /** base64url, 43 characters. */
  publicKey: string;
  /** The signature of the text's UTF-8 bytes in base64url, 86 characters. */
  sign(text: string): string;
}

export function deviceKeyFromSeed(seed: Uint8Array): DeviceSigningKey {
  return {
    publicKey: b64url(ed25519.getPublicKey(seed)),
    sign: (text) => b64url(ed25519.sign(utf8ToBytes(text), seed)),
  };
}

/**
 * Fails when the stored key can't be read, and never replaces it: the server knows this device by it. Call this once
 * per process, since two first calls at the same time would make two keys.
 */
export async function loadOrCreateDeviceKey(
  store: KeyValueStore,
  randomBytes: (count: number) => Uint8Array,
): Promise<DeviceSigningKey> {
  const stored = await store.get(DEVICE_KEY);
  if (stored) return deviceKeyFromSeed(fromB64url(stored));
  const seed = randomBytes(32);
  await store.set(DEVICE_KEY, b64url(seed));
  return deviceKeyFromSeed(seed);
}

export function verify(publicKey: string, text: string, signature: string): boolean {
  try {
    return ed25519.verify(fromB64url(signature), utf8ToBytes(text), fromB64url(publicKey));
  } catch {
    return false;
  }
}
