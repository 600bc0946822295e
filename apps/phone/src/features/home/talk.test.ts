/*
 * Plays presses, releases and recognizer events against a `Talk` and checks where the words end
 * up: sent as a message, written into the field for a hand, or refused with a hint. The recognizer
 * and the clock are played, so a test decides itself when words arrive, when the session ends and
 * how long a finger stays. A release doesn't settle anything yet; that takes the end of the
 * session or enough time on the clock. The account, the language and `field` are shared objects
 * that are reset before each test.
 */
import '#/features/voice/testing/mock-voice';
import { settle } from '@ruvo/client/testing/manual-clock';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { fetchApprovalWords } from '#/features/voice/looks-like-approval';
import { clock } from '#/features/voice/testing/played-clock';
import { hearing, recognizer, resetRecognizer } from '#/features/voice/testing/played-recognizer';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { setForeground } from '#/state/testing/phone';
import { Talk } from './talk';

vi.mock('#/design/buttons/haptic', () => ({ haptic: { tap() {} } }));
/**
 * Hoisted, since the mock factories run before the rest of the module. Tests change the object in
 * place, and `Talk` reads it anew for each judgement.
 */
const account = vi.hoisted(() => ({ phoneApprovals: [] as object[], nodeApprovals: [], payments: [] }));
vi.mock('#/state/account/account-store', () => ({ getState: () => account }));
const language = vi.hoisted(() => ({ tag: 'en-US' }));
vi.mock('#/features/voice/phone-language', () => ({ phoneLanguage: () => language.tag }));

const send = vi.fn<(message: string) => void>();
const write = vi.fn<(text: string) => void>();
const field = { isHalfSaid: false };
let talk: Talk;

const hint = () => talk.view.getState().hint;

// `Talk` asks `canJudge` about the phone's language before it hears a message, and one case below
// speaks German.
beforeAll(() => fetchApprovalWords('de'));

beforeEach(() => {
  resetRecognizer();
  vi.clearAllMocks();
  account.phoneApprovals = [];
  language.tag = 'en-US';
  field.isHalfSaid = false;
  talk = new Talk({ send, write, isHalfSaid: () => field.isHalfSaid, onLevel() {} });
  // Vitest calls the returned function after the test, so each `Talk` is detached again.
  return talk.attach();
});

/**
 * `start` isn't awaited, as a finger doesn't wait either; `settle` lets its pending steps pass
 * until the session is open.
 */
async function hold() {
  void talk.start();
  await settle();
}

/** Lets go, and the recognizer has settled what it heard. */
function release() {
  talk.stop();
  hearing().onEnd();
}

/**
 * The words come in as a partial result, the way they stand when a finger leaves in the middle.
 */
async function say(text: string) {
  await hold();
  hearing().onResult(text, false);
  release();
}

test('what is said until the finger leaves becomes one message, pauses included', async () => {
  await hold();
  hearing().onResult('What is the weather.', true);
  hearing().onResult('in Lisbon', false);
  expect(talk.view.getState()).toMatchObject({ listening: true, heard: 'What is the weather. in Lisbon' });
  release();
  expect(send.mock.calls).toEqual([['[voice] What is the weather. in Lisbon']]);
  expect(talk.view.getState()).toEqual({ listening: false, heard: '', hint: null });
});

// The last column is what goes into the field. It is empty for a mere yes, which is refused
// altogether; other sentences are kept there beside the hint.
test.each([
  ['yes to nothing', 'Go ahead', () => {}, /^Voice can't approve anything/, []],
  [
    'a sentence with a yes in it',
    'Write to Anna that I accept the invitation',
    () => {},
    /^Voice can't approve anything/,
    [['Write to Anna that I accept the invitation']],
  ],
  [
    'such a sentence while something waits',
    'Tell them to go ahead on Monday',
    () => account.phoneApprovals.push({}),
    /^An approval is waiting/,
    [['Tell them to go ahead on Monday']],
  ],
  ['yes to what waits', 'Yes', () => account.phoneApprovals.push({}), /^An approval is waiting/, []],
  ['a polite yes', 'Yes, please', () => account.phoneApprovals.push({}), /^An approval is waiting/, []],
  ['yes twice over', 'Sure, approve the payment', () => {}, /^Voice can't approve anything/, []],
  [
    'yes in two languages',
    'Ja, go ahead',
    () => Object.assign(language, { tag: 'de-DE' }),
    /^Voice can't approve anything/,
    [],
  ],
  [
    'anything else while something waits',
    'Buy milk',
    () => account.phoneApprovals.push({}),
    /^An approval is waiting/,
    [['Buy milk']],
  ],
])('%s is not sent', async (_, words, arrange, says, written) => {
  arrange();
  await say(words);
  expect(hint()?.message).toMatch(says);
  expect(send).not.toHaveBeenCalled();
  expect(write.mock.calls).toEqual(written);
});

test('a finger that leaves at any moment of the start leaves nobody listening', async () => {
  // Each round lets go one microtask later than the one before, from at once to 29 steps in. Early
  // on, `start` finds the finger gone and opens nothing; later there is a session, which must have
  // been told to stop.
  for (let moment = 0; moment < 30; moment++) {
    void talk.start();
    for (let step = 0; step < moment; step++) await Promise.resolve();
    talk.stop();
    await settle();
    if (recognizer.session) {
      expect(hearing().isStopped).toBe(true);
      hearing().onEnd();
    }
    expect(talk.view.getState().listening).toBe(false);
    expect(hint()?.key).toBe('errNoSpeech');
  }
  expect(send).not.toHaveBeenCalled();
});

test('what a recognizer has settled after the release is whole, though it never ends', async () => {
  await hold();
  talk.stop();
  hearing().onResult('Buy milk.', true);
  // No `onEnd` comes here; the time alone closes the session.
  await clock.advance(3000);
  expect(send.mock.calls).toEqual([['[voice] Buy milk.']]);
});

test.each([
  ['goes on speaking', 'and bread', 'Buy milk and bread'],
  ['only taps', '', 'Buy milk'],
])('who cuts off the last words and %s sends nothing, and loses no word', async (_, more, written) => {
  await hold();
  hearing().onResult('Buy milk', false);
  talk.stop();
  // The session hasn't ended yet, so this press aborts it and takes "Buy milk" along as the
  // beginning of the new text.
  await hold();
  if (more) hearing().onResult(more, false);
  release();
  expect(send).not.toHaveBeenCalled();
  expect(write.mock.calls).toEqual([[written]]);
});

// After 600 ms something may have been said that never came in, so the next words could be a mere
// rest and go to the field. After 100 ms it was a tap, and they are a message of their own.
test.each([
  ['a word that nobody has written down yet', 600, []],
  ['a mere tap', 100, [['[voice] delete the photos']]],
])('after %s, a second press is taken for what it is', async (_, heldMs, sent) => {
  await hold();
  await clock.advance(heldMs);
  talk.stop();
  await say('delete the photos');
  expect(send.mock.calls).toEqual(sent);
  expect(write.mock.calls).toEqual(sent.length ? [] : [['delete the photos']]);
});

test('a tap between what was said and what goes on makes no whole of the rest', async () => {
  await hold();
  await clock.advance(600);
  talk.stop();
  await hold();
  // This tap has no speech of its own. The doubt from the first press survives because `start`
  // reads the flag before `#drop` clears it.
  talk.stop();
  await say('those of Anna');
  expect([send.mock.calls, write.mock.calls]).toEqual([[], [['those of Anna']]]);
});

test('a yes that was cut off is no more of a message than a whole one', async () => {
  await hold();
  hearing().onResult('Go ahead', false);
  talk.stop();
  // The second press marks the text as incomplete, which would lead to the field; `#giveBack`
  // still refuses it as a mere yes.
  await hold();
  release();
  expect(hint()?.message).toMatch(/^Voice can't approve anything/);
  expect([send.mock.calls, write.mock.calls]).toEqual([[], []]);
});

test('what follows words that came back goes to them, and a mere yes nowhere', async () => {
  field.isHalfSaid = true;
  await say('but not Ben');
  await say('Yes');
  expect([send.mock.calls, write.mock.calls]).toEqual([[], [['but not Ben']]]);
  expect(hint()?.message).toMatch(/^Voice can't approve anything/);
});

test('for a screen reader, what stops never starts anything', async () => {
  talk.toggle();
  await settle();
  const session = hearing();
  // The first of these stops. The second finds `listening` still true, as the session hasn't
  // ended, and does nothing.
  talk.toggle();
  talk.toggle();
  await settle();
  expect(hearing()).toBe(session);
  session.onEnd();
  expect(talk.view.getState().listening).toBe(false);
});

test('a recognizer that ends by itself can be asked again', async () => {
  await hold();
  hearing().onError('network', '');
  hearing().onEnd();
  expect(hint()?.key).toBe('errNetwork');
  // A new press clears the old hint.
  await say('Hello');
  expect(send).toHaveBeenCalledOnce();
  expect(hint()).toBeNull();
});

test.each([
  ['fails', () => hearing().onError('network', '')],
  ['ends by itself', () => {}],
  [
    'is taken away after the release',
    () => {
      talk.stop();
      hearing().onError('aborted', '');
    },
  ],
  [
    'needs too long for the last ones',
    async () => {
      // Settled before the release, so it doesn't prove that the last words are in.
      hearing().onResult('Buy milk.', true);
      talk.stop();
      await clock.advance(3000);
    },
  ],
  [
    'hears more than it has settled',
    async () => {
      talk.stop();
      hearing().onResult('Buy milk.', true);
      // A newer partial result leaves something open again, although the sentence before it was
      // settled after the release.
      hearing().onResult('and', false);
      await clock.advance(3000);
    },
  ],
])('half a sentence is kept for a hand when the recognizer %s', async (_, happen) => {
  await hold();
  hearing().onResult('Buy milk', false);
  await happen();
  recognizer.session?.onEnd();
  expect(send).not.toHaveBeenCalled();
  // Some cases add a full stop or "and" to the words.
  expect(write.mock.calls).toEqual([[expect.stringContaining('Buy milk')]]);
  expect(talk.view.getState().listening).toBe(false);
});

test('a screen that goes keeps half a sentence, unless the account has ended', async () => {
  for (const end of [() => {}, endAccount]) {
    beginAccount();
    // `attach` takes the signal of the account at that moment, so it has to follow `beginAccount`.
    // The second round ends that account, and its words are dropped.
    const detach = talk.attach();
    await hold();
    hearing().onResult('Buy milk', false);
    end();
    detach();
  }
  expect(write.mock.calls).toEqual([['Buy milk']]);
});

test('what was said before the microphone failed to open again is kept for a hand', async () => {
  await hold();
  hearing().onResult('Buy milk', false);
  talk.stop();
  recognizer.microphone = { ok: false, reason: 'no-input' };
  // `start` puts the earlier words back after `#drop`, so a failure still finds them to write.
  await hold();
  expect(write.mock.calls).toEqual([['Buy milk']]);
});

test('half a sentence is kept for a hand when another app comes in front, and a whole one is sent', async () => {
  await hold();
  hearing().onResult('Buy milk and', false);
  setForeground(false);
  expect(recognizer.session).toBeNull();
  expect(write.mock.calls).toEqual([['Buy milk and']]);

  setForeground(true);
  await hold();
  hearing().onResult('Good morning', false);
  // The finger is gone by now, so `leave` has nothing to do and the session may end on its own.
  talk.stop();
  setForeground(false);
  hearing().onEnd();
  expect(send.mock.calls).toEqual([['[voice] Good morning']]);
});
