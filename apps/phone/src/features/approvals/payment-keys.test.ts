/*
 * Runs the payment keys against an in-memory vault, note store and server, and follows one key
 * from its first use to sign-out. The fakes record each prompt, seed and registered public key, so
 * the tests can tell how often the owner was asked, whether a key was replaced and whether seeds
 * were wiped. Single calls are made to fail or hang to reach the states in between, such as a
 * registration without an answer.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { verify } from '@ruvo/client/sign-in/device-key';
import { memoryStore } from '@ruvo/client/sign-in/memory-store';
import { beforeEach, expect, test, vi } from 'vitest';
import { PaymentKeyError, REAUTH_TEXT, TURN_ON_TEXT, toKeyError } from './payment-key-error';
import { createPaymentKeys, PAYMENT_KEY_META, PAYMENT_KEY_SEED } from './payment-keys';

let device: string | null;
let prompts: string[];
let seeds: Uint8Array[];
let registered: string[];
const items = new Map<string, string>();

/**
 * Reading and storing log a prompt, as both need the owner's consent; deleting logs none.
 */
const vault = {
  available: vi.fn(async () => true),
  get: vi.fn(async (key: string, prompt: string) => {
    prompts.push(`read: ${prompt}`);
    return items.get(key) ?? null;
  }),
  set: vi.fn(async (key: string, text: string, prompt: string) => {
    prompts.push(`store: ${prompt}`);
    items.set(key, text);
  }),
  delete: vi.fn(async (key: string) => void items.delete(key)),
};
const register = vi.fn(async (publicKey: string): Promise<void> => void registered.push(publicKey));
let meta = memoryStore();

/**
 * Vault items and notes live outside the keys object, so calling this again within a test acts
 * like restarting the app: only what is held in memory is lost.
 */
const newKeys = () =>
  createPaymentKeys({
    vault,
    meta,
    // The test keeps the very array it hands out, so it sees when the code overwrites it with
    // zeros. The fill starts at 1, so a wiped seed can't be mistaken for a fresh one.
    random: (count) => {
      const seed = new Uint8Array(count).fill(seeds.length + 1);
      seeds.push(seed);
      return seed;
    },
    register,
    deviceId: () => device,
  });
let keys = newKeys();

// The note store must be replaced before newKeys runs, because the keys object holds on to the
// store it is given.
beforeEach(() => {
  [device, prompts, seeds, registered, meta] = ['phone', [], [], [], memoryStore()];
  items.clear();
  keys = newKeys();
});

/**
 * Checks the signature against the key registered last, then returns the prompts so far and
 * empties the list for the next call.
 */
const signs = async (text: string) => {
  const signature = await keys.sign(text, text);
  expect(verify(registered.at(-1) ?? '', text, signature)).toBe(true);
  return prompts.splice(0);
};

// The first signature uses the seed that was just made, without reading it back, so storing is its
// only prompt. Later ones read the vault.
test('every signature takes one consent, also the first', async () => {
  expect(await signs('Pay $5')).toEqual(['store: Pay $5']);
  expect(await signs('Pay $6')).toEqual(['read: Pay $6']);
  expect(await keys.isReady()).toBe(true);
  await keys.ensure('Turn on');
  expect(prompts).toEqual([]);
  expect(registered).toHaveLength(1);
  expect(seeds).toEqual([new Uint8Array(32)]);
});

// Calls run in turn: the first makes the key, "b" finds it registered and asks nothing, and "c"
// reads it.
test('two first uses at once make one key, and each text is consented to', async () => {
  await Promise.all([keys.sign('a', 'a'), keys.ensure('b'), keys.sign('c', 'c')]);
  expect(prompts).toEqual(['store: a', 'read: c']);
  expect(registered).toHaveLength(1);
});

// The note carries the device id, so after a new sign-in the old key no longer counts and the next
// signature makes another.
test('a key belongs to one sign-in', async () => {
  await signs('a');
  device = 'phone, signed in again';
  expect(await keys.isReady()).toBe(false);
  expect(await signs('b')).toEqual(['store: b']);
  expect(registered).toHaveLength(2);
});

// An empty vault still logs a read before the new key is stored, while the rejected read logs
// nothing; hence toContain.
test.each([
  ['is gone', () => void items.clear()],
  [
    'was invalidated',
    () => void vault.get.mockRejectedValueOnce(new Error('KeyPermanentlyInvalidatedException')),
  ],
])('a key that %s is replaced at once', async (_, lose) => {
  await signs('a');
  lose();
  expect(await signs('b')).toContain('store: b');
  expect(registered).toHaveLength(2);
});

// The order of the known failures decides: "user cancel during lockout" counts as cancelled.
// "Lockout permanent" contains "permanently", which alone would mean a lost key, but a known
// failure takes precedence, so the key is kept.
test.each([
  ['Could not Authenticate the user: User canceled the authentication', 'cancelled'],
  ['user cancel during lockout', 'cancelled'],
  ['Lockout permanent. The sensor is permanently off.', 'failed'],
  ['not enrolled', 'unavailable'],
  ['Timeout', 'failed'],
])('a key stays when the phone says “%s”', async (message, code) => {
  await signs('a');
  vault.get.mockRejectedValueOnce(new Error(message));
  await expect(keys.sign('b', 'b')).rejects.toMatchObject({ code });
  expect(await signs('c')).toEqual(['read: c']);
});

test('failures are told in words of our own', () => {
  const told = ['Lockout', 'no hardware', null].map((failure) => toKeyError(failure).message);
  expect(told).toEqual([
    'Too many attempts. Unlock your phone and try again.',
    TURN_ON_TEXT,
    "Couldn't confirm it's you.",
  ]);
  const own = new PaymentKeyError('reauth', REAUTH_TEXT);
  expect(toKeyError(own)).toBe(own);
});

// An availability check that throws counts as no vault. Both failures come before the vault is
// touched, so no prompt is logged.
test('nobody is asked for a finger in vain', async () => {
  vault.available.mockRejectedValueOnce(new Error('no module'));
  await expect(keys.sign('a', 'a')).rejects.toMatchObject({ code: 'unavailable', message: TURN_ON_TEXT });
  device = null;
  await expect(keys.ensure('a')).rejects.toThrow('Sign in first.');
  expect(prompts).toEqual([]);
});

/**
 * The first is a definite refusal, so the server has not taken the key; the second leaves open
 * whether the request arrived.
 */
const tooLate = new OstrelApiError(403, 'reauth_required', 'Too late');
const lost = new TypeError('Network request failed');

// The seed is stored before it is registered, so a refusal has to delete both the seed and its
// note.
test('a key that the server refuses is none', async () => {
  register.mockRejectedValueOnce(tooLate);
  await expect(keys.sign('a', 'a')).rejects.toThrow(REAUTH_TEXT);
  expect([items.size, await meta.get(PAYMENT_KEY_META)]).toEqual([0, null]);
  expect(seeds).toEqual([new Uint8Array(32)]);
  expect(await signs('b')).toContain('store: b');
});

// The note stays marked unsure, so each later use registers the same key again before reading the
// vault. The second failure therefore asks for no finger, and ensure settles the matter without a
// prompt.
test('a key whose registration may still arrive gives way to no other', async () => {
  register.mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  await expect(keys.sign('a', 'a')).rejects.toBe(lost);
  keys = newKeys();
  await expect(keys.sign('b', 'b')).rejects.toBe(lost);
  expect(await keys.isReady()).toBe(false);
  await keys.ensure('Turn on');
  expect(await signs('c')).toEqual(['store: a', 'read: c']);
  expect(seeds).toHaveLength(1);
});

// The server records the key here although its answer is lost. Signing then goes on despite the
// refused repeat, and only when the signature is rejected too is the owner told to sign in again.
test('a key that can’t be registered again may have been heard of at first', async () => {
  register.mockImplementationOnce(async (publicKey) => {
    registered.push(publicKey);
    throw lost;
  });
  await expect(keys.sign('a', 'a')).rejects.toBe(lost);
  register.mockRejectedValueOnce(tooLate).mockRejectedValueOnce(tooLate);
  expect(await signs('b')).toEqual(['store: a', 'read: b']);
  const refused = new OstrelApiError(403, 'signature_rejected', 'No.');
  await expect(keys.send(() => Promise.reject(refused))).rejects.toThrow(REAUTH_TEXT);
});

// An error code containing "proof" or "signature" makes send register the noted key again, then
// rethrow the error so that the owner can retry.
test('a server that disbelieves a signature hears of the same key again', async () => {
  const changed = new OstrelApiError(409, 'proof_mismatch', 'This payment has changed.');
  const refuse = () => keys.send(() => Promise.reject(changed));
  await signs('a');
  await expect(refuse()).rejects.toBe(changed);
  expect(registered).toEqual([registered[0], registered[0]]);
  expect(await signs('b')).toEqual(['read: b']);

  // Only a new sign-in may bring a key by now, and perhaps none is needed.
  register.mockRejectedValueOnce(tooLate).mockRejectedValueOnce(tooLate).mockRejectedValueOnce(tooLate);
  // The first late refusal is only remembered. The success below clears that memory, so it takes
  // two further failures in a row before a new sign-in is demanded.
  await expect(refuse()).rejects.toBe(changed);
  expect(await keys.send(async () => 'paid')).toBe('paid');
  await expect(refuse()).rejects.toBe(changed);
  await expect(refuse()).rejects.toThrow(REAUTH_TEXT);
  expect(await signs('c')).toEqual(['read: c']);
});

// Clearing deletes at once and again after the interrupted work has ended, since a finger given
// late may still store the seed in between. The queued signature keeps the aborted signal of its
// account and fails without making a key.
test('no key survives a sign-out, whatever it interrupts', async () => {
  await keys.clear();
  let prompted = () => {};
  const asking = new Promise<void>((resolve) => {
    prompted = resolve;
  });
  const interruptions = [
    // The phone still asks for the finger.
    () => vault.set.mockImplementationOnce(async (key, text) => asking.then(() => void items.set(key, text))),
    // The server doesn't answer.
    () => register.mockReturnValueOnce(new Promise(() => {})),
  ];
  for (const interrupt of interruptions) {
    interrupt();
    const signature = keys.sign('a', 'a');
    const queued = keys.sign('b', 'b');
    // A drawn seed shows that setting up has passed its first sign-out check, so the clear below
    // interrupts work that is really under way.
    await vi.waitFor(() => expect(seeds.length).toBeGreaterThan(0));
    const cleared = keys.clear();
    prompted();
    await expect(signature).rejects.toThrow('Sign in first.');
    await expect(queued).rejects.toThrow('Sign in first.');
    await cleared;
    expect([items.get(PAYMENT_KEY_SEED), await meta.get(PAYMENT_KEY_META)]).toEqual([undefined, null]);
    // One wiped seed each round shows that the queued call drew none; emptying the list makes the
    // next round wait for its own.
    expect(seeds.splice(0)).toEqual([new Uint8Array(32)]);
  }
  expect(await signs('c')).toContain('store: c');
});

// The hanging read blocks the queue, so the promise of clear never settles and isn't awaited. Its
// first deletion runs outside the queue and removes seed and note all the same.
test('a sign-out doesn’t wait for a finger that never comes', async () => {
  await signs('a');
  vault.get.mockReturnValueOnce(new Promise(() => {}));
  void keys.sign('b', 'b');
  await vi.waitFor(() => expect(vault.get).toHaveBeenLastCalledWith(PAYMENT_KEY_SEED, 'b'));
  void keys.clear();
  await vi.waitFor(() => expect(items.size).toBe(0));
  expect(await keys.isReady()).toBe(false);
});
