// The key with which the phone's owner approves: payments, and whatever else needs to be theirs alone. It signs only
// after their finger or face, every time. It is made when it is first needed, and ends with the account.

import { isRefusal, OstrelApiError } from '@ruvo/client/calls/errors';
import type { KeyValueStore } from '@ruvo/client/client-options';
import { b64url, fromB64url } from '@ruvo/client/sign-in/base64url';
import { loadSigning } from '@ruvo/client/sign-in/load-signing';
import { parseJson, recordOf } from '@ruvo/protocol/values/json-record';
import { isKeyGone, PaymentKeyError, REAUTH_TEXT, TURN_ON_TEXT, toKeyError } from './payment-key-error';
import { promptText } from './prompt-text';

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

interface KeyNote {
  publicKey: string;
  /** The sign-in that it belongs to. */
  deviceId: string;
  /** The server hasn't answered yet that it knows the key. */
  isUnsure: boolean;
}

export function createPaymentKeys({ vault, meta, random, register, deviceId, noVault }: PaymentKeyHooks) {
  let account = new AbortController();
  let last: Promise<unknown> = Promise.resolve();
  /** The server takes no key any more from a sign-in this old. */
  let isTooLate = false;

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

  /** What is noted of this sign-in's key, if it has one. */
  async function noted(): Promise<KeyNote | null> {
    const stored = recordOf(parseJson((await meta.get(PAYMENT_KEY_META).catch(() => null)) ?? ''));
    const device = deviceId();
    if (device === null || typeof stored.publicKey !== 'string' || stored.deviceId !== device) return null;
    return { publicKey: stored.publicKey, deviceId: device, isUnsure: stored.isUnsure === true };
  }

  const note = (key: KeyNote) => meta.set(PAYMENT_KEY_META, JSON.stringify(key));

  const isReady = async () => (await noted())?.isUnsure === false;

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
    const { deviceKeyFromSeed } = await loadSigning();
    const seed = random(32);
    try {
      const { publicKey } = deviceKeyFromSeed(seed);
      await vault.set(PAYMENT_KEY_SEED, b64url(seed), prompt).catch((error) => {
        throw toKeyError(error);
      });
      const key = { publicKey, deviceId: device, isUnsure: true };
      await note(key);
      if (!(await registerKey(key, signal))) {
        await forget();
        throw needsSignIn();
      }
      if (signal.aborted) throw signedOut();
      return seed;
    } catch (error) {
      seed.fill(0);
      throw error;
    }
  }

  /**
   * False when it is too late. A request that got lost may still arrive, and would replace any newer key: so this one stays,
   * and is sent again.
   */
  async function registerKey(key: KeyNote, signal: AbortSignal): Promise<boolean> {
    isTooLate = await untilAborted(signal, () => register(key.publicKey)).then(
      () => false,
      (error) => {
        if (isRefusal(error, 403) && error.code === 'reauth_required') return true;
        throw error;
      },
    );
    if (!isTooLate) await note({ ...key, isUnsure: false });
    return !isTooLate;
  }

  /** Null when there is no key, or none that the phone can still give back. */
  async function storedSeed(prompt: string, signal: AbortSignal): Promise<Uint8Array | null> {
    const key = await noted();
    if (!key) return null;
    await needVault(signal);
    // Should it be too late, the server may still have heard of it at first.
    if (key.isUnsure) await registerKey(key, signal);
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
        const key = await noted();
        if (!key) (await setUp(prompt, signal)).fill(0);
        else if (key.isUnsure && !(await registerKey(key, signal))) throw needsSignIn();
      }),

    /** Signs the text's UTF-8 bytes with Ed25519; the signature is base64url. Makes a key first where there is none. */
    sign: (text: string, question: string): Promise<string> =>
      inTurn(async (signal) => {
        const prompt = promptText(question);
        // Before anybody is asked for finger or face: a consent is not for nothing.
        const { deviceKeyFromSeed } = await loadSigning();
        const seed = (await storedSeed(prompt, signal)) ?? (await setUp(prompt, signal));
        try {
          if (signal.aborted) throw signedOut();
          return deviceKeyFromSeed(seed).sign(text);
        } finally {
          seed.fill(0);
        }
      }),

    /**
     * Sends what was signed. A server that doesn't believe it may know another key, and hears of this one again. Then its
     * owner can try once more: what was signed may have changed, too.
     */
    async send<T>(run: () => Promise<T>): Promise<T> {
      try {
        const answer = await run();
        isTooLate = false;
        return answer;
      } catch (error) {
        if (!(error instanceof OstrelApiError && /proof|signature/.test(error.code))) throw error;
        const wasTooLate = isTooLate;
        await inTurn(async (signal) => {
          const key = await noted();
          if (key) await registerKey(key, signal);
        }).catch(() => {});
        throw wasTooLate && isTooLate ? needsSignIn() : error;
      }
    },

    /** Ends whatever is under way and deletes the key: at once, and again once nothing can store it any more. Never fails. */
    clear(): Promise<void> {
      account.abort();
      account = new AbortController();
      const forgotten = forget();
      return inTurn(() => forgotten.then(forget));
    },
  };
}

const needsSignIn = () => new PaymentKeyError('reauth', REAUTH_TEXT);
const signedOut = () => new PaymentKeyError('failed', 'Sign in first.');

/** Fails at once when the account ends, however long the work goes on. */
function untilAborted<T>(signal: AbortSignal, run: () => Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    if (signal.aborted) return reject(signedOut());
    signal.addEventListener('abort', () => reject(signedOut()), { once: true });
    run().then(resolve, reject);
  });
}
