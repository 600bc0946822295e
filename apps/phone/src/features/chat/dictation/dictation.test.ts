/*
 * Plays dictation against a recognizer, a clock and a foreground that the tests control. Composer
 * stands in for the screen: Dictation writes into its text, but reads only what was last drawn, so
 * a test decides how far the two drift apart. The single cases cover how listening starts, ends
 * and is given up, and what happens to text that a hand has changed. The last test mixes speech
 * and typing at random and checks that no word is lost, doubled or moved.
 */
import '#/features/voice/testing/mock-voice';
import { settle } from '@ruvo/client/testing/manual-clock';
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { beforeEach, expect, test, vi } from 'vitest';
import { clock } from '#/features/voice/testing/played-clock';
import { hearing, recognizer, resetRecognizer } from '#/features/voice/testing/played-recognizer';
import { setForeground } from '#/state/testing/phone';
import { Dictation } from './dictation';

/**
 * Hoisted because the mock factories run before the ordinary constants exist. The object is shared
 * and a change outlives its test, so the table of bad recordings sets name and size again for each
 * case.
 */
const picked = vi.hoisted(() => ({ uri: 'file:///memo', name: 'memo.m4a', size: 1000 }));
vi.mock('#/platform/file-pickers', () => ({ chooseRecording: async () => [{ ...picked }] }));
vi.mock('#/design/buttons/haptic', () => ({ haptic: { tap() {}, success() {} } }));
vi.mock('#/design/text/announce', () => ({ announce() {} }));

/** A composer as React draws it: what is written shows a moment later, and people type into what they see. */
class Composer {
  shown: string;
  /**
   * The dictation is built and attached before the constructor body sets shown. That works because
   * read is first called when listening begins.
   */
  readonly dictation = new Dictation({
    read: () => this.shown,
    write: (text) => {
      this.text = text;
    },
    onLevel() {},
  });
  readonly leave = this.dictation.attach();

  constructor(public text: string) {
    this.shown = text;
  }

  get state() {
    return this.dictation.view.getState();
  }

  /**
   * Does what a render does in useDictation: the text reaches the screen, then follow compares it
   * with what dictation wrote.
   */
  draw() {
    this.shown = this.text;
    this.dictation.follow();
  }

  /**
   * Replaces the whole text, including dictated words that were not drawn yet. Those are what
   * follow has to put back.
   */
  write(text: string) {
    this.text = text;
    this.draw();
  }
}

beforeEach(resetRecognizer);

async function openComposer(text = '') {
  const composer = new Composer(text);
  // Lets the microphone check from attach finish. Until then supported is false, and a press would
  // do nothing.
  await settle();
  return composer;
}

/** Presses the microphone, and waits until it listens or doesn't. */
async function hold(composer: Composer, ms = 1000) {
  composer.dictation.startHold();
  await clock.advance(ms);
}

test('the press that asks for permission does not listen, and the next one does', async () => {
  recognizer.permission = { granted: false, status: 'undetermined', canAskAgain: true };
  const composer = await openComposer('Buy');
  await hold(composer);
  composer.dictation.endHold();
  expect(composer.state).toMatchObject({ mode: 'idle', hint: { key: 'micOnHoldToTalk' } });
  expect(recognizer.session).toBeNull();

  await hold(composer);
  expect(composer.state).toMatchObject({ mode: 'listening', hint: null });
  hearing().onResult('milk', false);
  composer.dictation.endHold();
  // Letting go only stops the session. Its last result still comes and replaces "milk" by "milk
  // and bread"; the mode turns idle at onEnd.
  expect(hearing().isStopped).toBe(true);
  hearing().onResult('milk and bread', true);
  hearing().onEnd();
  expect(composer.text).toBe('Buy milk and bread');
  expect(composer.state.mode).toBe('idle');
});

test.each([
  ['a finger that taps', 0, (composer: Composer) => composer.dictation.endHold(), 'holdToTalk'],
  ['a finger that leaves', 400, (composer: Composer) => composer.dictation.endHold(), 'errNoSpeech'],
  ['a composer that goes', 400, (composer: Composer) => composer.leave(), undefined],
  ['a screen that comes in front', 400, (composer: Composer) => composer.dictation.leave(), undefined],
])('%s at any moment of the start leaves nobody listening', async (_, ms, go, hint) => {
  // Starting takes several awaited steps. Each round lets a different number of microtasks pass,
  // from 0 to 29, so the interruption falls into a different gap between them.
  for (let moment = 0; moment < 30; moment++) {
    const composer = await openComposer('Buy');
    composer.dictation.startHold();
    for (let step = 0; step < moment; step++) await Promise.resolve();
    const hasBegun = recognizer.session !== null;
    // The phone may take its time for any step.
    clock.sleep(ms);
    go(composer);
    await settle();
    // A session that remains must have been told to stop, and is idle only after its end is
    // reported.
    if (recognizer.session) {
      expect(hearing().isStopped, `moment ${moment}`).toBe(true);
      hearing().onEnd();
    } else if (!hasBegun) {
      // Checked only for a start that was cut short. Once it listens, a finger that leaves after
      // 400 ms just finishes, without a hint.
      expect(composer.state.hint?.key, `moment ${moment}`).toBe(hint);
    }
    expect(composer.state.mode).toBe('idle');
    expect(composer.text).toBe('Buy');
  }
});

test('who goes on speaking after a moment is heard', async () => {
  const composer = await openComposer();
  await hold(composer);
  hearing().onResult('Buy milk', false);
  composer.draw();
  // The first session is still waiting for its end here, so the second press drops it and begins
  // again from the text on screen. Without the draw above, that text would be empty and "and
  // bread" would be written over the first words.
  composer.dictation.endHold();
  await hold(composer);
  hearing().onResult('and bread', false);
  expect(composer.text).toBe('Buy milk and bread');
});

test('a recording is not read for a composer that went while it was chosen', async () => {
  const composer = await openComposer();
  void composer.dictation.importMemo();
  // Leaves while the picker is still open: importMemo has to look again after its await.
  composer.leave();
  await settle();
  expect(recognizer.session).toBeNull();
});

test('nobody is listened to behind another app', async () => {
  const composer = await openComposer();
  await hold(composer);
  setForeground(false);
  expect(hearing().isStopped).toBe(true);
  setForeground(true);
});

test('a tap takes back what it heard, and nothing else', async () => {
  const composer = await openComposer('Buy');
  // 100 ms is short enough to count as a tap, which writes nothing in the place of its own words.
  // They are found again between "Please Buy" and "!", though text was added on both sides.
  await hold(composer, 100);
  hearing().onResult('milk', false);
  composer.draw();
  composer.write(`Please ${composer.text}!`);
  composer.dictation.endHold();
  expect(composer.text).toBe('Please Buy!');
  expect(composer.state.hint?.key).toBe('holdToTalk');
});

test('nothing is added to a text that was sent', async () => {
  const composer = await openComposer();
  await hold(composer);
  // Taken out beforehand, because the emptied text ends the session and the late result must still
  // reach its old callback.
  const { onResult } = hearing();
  onResult('Good morning', false);
  composer.draw();
  composer.write('');
  onResult('Good morning Ana', true);
  expect(composer.text).toBe('');
  expect(composer.state.mode).toBe('idle');
  expect(recognizer.session).toBeNull();
});

test('a dictated word that a hand has corrected stays so', async () => {
  const composer = await openComposer('To');
  await hold(composer);
  hearing().onResult('Anna see you', false);
  composer.draw();
  // The three words heard so far no longer stand there as written, so they now belong to the hand.
  // Of the five words in the next result only those after the third, "on Friday", are added at the
  // end.
  composer.write('To Ana: see you');
  hearing().onResult('Anna see you on Friday', true);
  expect(composer.text).toBe('To Ana: see you on Friday');
});

test.each([
  [{ name: 'notes.txt' }, "That isn't an audio file. Pick a voice memo (m4a, mp3, wav)."],
  [{ size: 50e6 }, 'That recording is too long to transcribe on your phone. Try a shorter one.'],
  // What the phone can't decode sounds like silence to it.
  [{ name: 'memo.caf' }, "That recording couldn't be turned into text. Try an mp3 or wav file."],
])('a recording that gives no text says why: %o', async (change, message) => {
  Object.assign(picked, { name: 'memo.m4a', size: 1000 }, change);
  const composer = await openComposer();
  void composer.dictation.importMemo();
  await settle();
  // The first two cases are refused before anything listens, so there is no session to call. For
  // the third, the advice to speak up would mislead, and another hint takes its place.
  recognizer.session?.onError('no-speech', '');
  recognizer.session?.onEnd();
  expect(composer.state).toMatchObject({ mode: 'idle', hint: { key: 'raw', message } });
});

test('a recording that never comes to its end can be given up, and keeps what was heard', async () => {
  const composer = await openComposer('To Ana:');
  void composer.dictation.importMemo();
  await settle();
  const { onResult } = hearing();
  onResult('Good morning', false);
  composer.draw();
  // Giving up writes nothing, so the text keeps what was already in it, and the later result finds
  // no session.
  composer.dictation.endMemo();
  onResult('Good morning to all', false);
  expect(composer.text).toBe('To Ana: Good morning');
  expect(composer.state).toMatchObject({ mode: 'idle', hint: null });
});

const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: 2000 }, (_, i) => i + 1);

/** Speaks while somebody types around it. The recognizer guesses, corrects itself and settles things twice. */
async function speakAndType(seed: number) {
  // Every choice below draws from this one generator, so a seed plays the same run again.
  const random = seededRandom(seed);
  const isLucky = (chance: number) => random() < chance;
  const below = (count: number) => Math.floor(random() * count);
  const before = ['', 'Buy milk', 'Buy milk ', 'Buy milk\n'][below(4)]!;
  const composer = await openComposer(before);
  const typed: string[] = [];
  const type = () => {
    const { shown } = composer;
    // A different sign for each thing typed, ① and then ②, so that each can be looked for by
    // itself.
    const mark = String.fromCodePoint(0x2460 + typed.length);
    typed.push(mark);
    // Typing goes anywhere up to the first dictated word, or to the very end, but not in between,
    // where it would count as a correction. In "Buy milk w1" the word starts at 9, so the place is
    // 0 to 9, or 11.
    const spoken = shown.search(/\bw(\d|hat)/);
    const at = isLucky(0.5) ? below((spoken < 0 ? shown.length : spoken) + 1) : shown.length;
    composer.write(`${shown.slice(0, at)}${mark}${shown.slice(at)}`);
  };

  await composer.dictation.toggle();
  // The count runs on through all pieces while said starts anew, so a second piece may open with
  // w4 and its results don't repeat w1 to w3.
  let words = 0;
  for (let pieces = 1 + below(3); pieces > 0; pieces--) {
    const said: string[] = [];
    do {
      said.push(`w${++words}`);
      // A wrong guess spoils only the latest word, which a later result puts right.
      const guess = isLucky(0.3) ? [...said.slice(0, -1), 'what'] : said;
      hearing().onResult(guess.join(' '), false);
      if (isLucky(0.7)) composer.draw();
      // Without a draw just before, this types into an older text and wipes out the newest words.
      if (isLucky(0.3)) type();
    } while (said.length < 6 && isLucky(0.8));
    // Now and then a piece is settled twice, and must not be added twice.
    for (let times = isLucky(0.2) ? 2 : 1; times > 0; times--) hearing().onResult(said.join(' '), true);
    if (isLucky(0.7)) composer.draw();
    if (isLucky(0.2)) type();
  }
  const { onResult, onEnd } = hearing();
  onEnd();
  composer.draw();
  // A result after the end must change nothing, or "too late" would turn up among the words.
  onResult('too late', false);
  composer.draw();

  const spoken = Array.from({ length: words }, (_, index) => `w${index + 1}`).join(' ');
  return { text: composer.text, typed, expected: `${before} ${spoken}` };
}

/**
 * Blanks and line breaks don't count: "Buy milk\n" followed by " w1" gives the same words as with
 * one space.
 */
const wordsOf = (text: string) => text.split(/\s+/).filter(Boolean);

// `SEED=123 npx vitest run dictation` plays one again.
test('of all that is typed and spoken into one text, every word is there once and in its place', async () => {
  for (const seed of SEEDS) {
    const { text, typed, expected } = await speakAndType(seed);
    // Without the typed signs only the words from before and the spoken ones may remain, in their
    // order.
    const untouched = typed.reduce((rest, mark) => rest.replace(mark, ''), text);
    const lost = typed.filter((mark) => !text.includes(mark));
    expect({ lost, words: wordsOf(untouched) }, `seed ${seed}: ${text}`).toEqual({
      lost: [],
      words: wordsOf(expected),
    });
  }
});
