// The key with which the phone's owner approves: payments, and whatever else needs to be theirs alone. It signs only
// after their finger or face, every time. It is made when it is first needed, and ends with the account.

import { isRefusal } from '@ruvo/client/calls/errors';
import type { KeyValueStore } from '@ruvo/client/client-options';
import { b64url, fromB64url } from '@ruvo/client/sign-in/base64url';
import { deviceKeyFromSeed } from '@ruvo/client/sign-in/device-key';
import { parseJson, recordOf } from '@ruvo/protocol/values/json-record';
import { isKeyGone, PaymentKeyError, REAUTH_TEXT, TURN_ON_TEXT, toKeyError } from './payment-key-error';

export const PAYMENT_KEY_SEED = 'ostrel.paymentKey.seed';
export const PAYMENT_KEY_META = 'ostrel.paymentKey.meta';

interface PaymentKeyHooks {
  /** Asks for finger or face with the prompt whenever it gives something out or takes something in. */
  vault: {
    available(): Promise<boolean>;
    get(key: string, prompt: string): Promise<string | null>;
    set(key: string, text: string, prompt: string): Promise<void>;
    delete(key: string): Promise<void>;
  };
  meta: KeyValueStore;
  random(count: number): Uint8Array;
  /** Tells the server which key this device has from now on. */
  register(publicKey: string): Promise<unknown>;
  /** Null while nobody is signed in. */
  deviceId(): string | null;
  /** Says what to do where no vault can be had. */
  noVault?: string | null;
}

export function createPaymentKeys({ vault, meta, random, register, deviceId, noVault }: PaymentKeyHooks) {
  let account = new AbortController();
  let last: Promise<unknown> = Promise.resolve();

  /**
   * One after another: a phone asks one thing at a time, each text needs a consent of its own, and two first uses must
   * not make two keys.
   */
  function inTurn<T>(run: (account: AbortSignal) => Promise<T>): Promise<T> {
    const { signal } = account;
    const turn = last.then(() => run(signal));
    last = turn.catch(() => {});
    return turn;
  }

  async function isReady(): Promise<boolean> {
    const device = deviceId();
    const stored = recordOf(parseJson((await meta.get(PAYMENT_KEY_META).catch(() => null)) ?? ''));
    return device !== null && typeof stored.publicKey === 'string' && stored.deviceId === device;
  }

  async function needVault(signal: AbortSignal) {
    if (signal.aborted) throw signedOut();
    if (!(await vault.available().catch(() => false))) {
      throw new PaymentKeyError('unavailable', noVault ?? TURN_ON_TEXT);
    }
  }

  /** Returns the seed of the new key. */
  async function setUp(prompt: string, signal: AbortSignal): Promise<Uint8Array> {
    const device = deviceId();
    if (!device) throw signedOut();
    await needVault(signal);
    const seed = random(32);
    try {
      const { publicKey } = deviceKeyFromSeed(seed);
      await vault.set(PAYMENT_KEY_SEED, b64url(seed), prompt).catch((error) => {
        throw toKeyError(error);
      });
      await registerKey(publicKey, signal);
      await meta.set(PAYMENT_KEY_META, JSON.stringify({ publicKey, deviceId: device }));
      if (signal.aborted) throw signedOut();
      return seed;
    } catch (error) {
      seed.fill(0);
      throw error;
    }
  }

  async function registerKey(publicKey: string, signal: AbortSignal) {
    try {
      await untilAborted(signal, () => register(publicKey));
    } catch (error) {
      await vault.delete(PAYMENT_KEY_SEED).catch(() => {});
      const isOldSignIn = isRefusal(error, 403) && error.code === 'reauth_required';
      throw isOldSignIn ? new PaymentKeyError('reauth', REAUTH_TEXT) : error;
    }
  }

  /** Null when there is no key, or none that the phone can still give back. */
  async function storedSeed(prompt: string, signal: AbortSignal): Promise<Uint8Array | null> {
    if (!(await isReady())) return null;
    await needVault(signal);
    const stored = await vault.get(PAYMENT_KEY_SEED, prompt).catch((error) => {
      if (isKeyGone(error)) return null;
      throw toKeyError(error);
    });
    if (stored) return fromB64url(stored);
    await forget();
    return null;
  }

  const forget = async () => {
    await Promise.allSettled([vault.delete(PAYMENT_KEY_SEED), meta.delete(PAYMENT_KEY_META)]);
  };

  return {
    /** Whether this device has a key. */
    isReady,

    /** Makes a key where there is none. */
    ensure: (prompt: string): Promise<void> =>
      inTurn(async (signal) => {
        if (!(await isReady())) (await setUp(prompt, signal)).fill(0);
      }),

    /** Signs the text's UTF-8 bytes with Ed25519; the signature is base64url. Makes a key first where there is none. */
    sign: (text: string, prompt: string): Promise<string> =>
      inTurn(async (signal) => {
        const seed = (await storedSeed(prompt, signal)) ?? (await setUp(prompt, signal));
        try {
          if (signal.aborted) throw signedOut();
          return deviceKeyFromSeed(seed).sign(text);
        } finally {
          seed.fill(0);
        }
      }),

    /** Ends whatever is under way and deletes the key: at once, and again once nothing can store it any more. Never fails. */
    clear(): Promise<void> {
      account.abort();
      account = new AbortController();
      const forgotten = forget();
      return inTurn(() => forgotten.then(forget));
    },
  };
}

const signedOut = () => new PaymentKeyError('failed', 'Sign in first.');

/** Fails at once when the account ends, however long the work goes on. */
function untilAborted<T>(signal: AbortSignal, run: () => Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    if (signal.aborted) return reject(signedOut());
    signal.addEventListener('abort', () => reject(signedOut()), { once: true });
    run().then(resolve, reject);
  });
}
