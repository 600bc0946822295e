/*
 * Plays the recognizer by hand: a test starts `listen`, feeds the session's callbacks through
 * `hearing()`, and compares what the handlers were told. Every handler writes its name and
 * arguments into the shared `told`, so order counts as much as content. Time moves only through
 * the played `clock`.
 */
import './testing/mock-voice';
import { beforeEach, expect, test } from 'vitest';
import { listen } from './listen';
import { micReady } from './readiness';
import { clock } from './testing/played-clock';
import { hearing, recognizer, resetRecognizer } from './testing/played-recognizer';

const told: unknown[][] = [];
const tell =
  (name: string) =>
  (...values: unknown[]) =>
    void told.push([name, ...values]);

const handlers = {
  onPartial: tell('partial'),
  onFinal: tell('final'),
  onLevel: tell('level'),
  onError: tell('error'),
  onEnd: tell('end'),
};

// A session left over is ended first, since its end may still write to `told`, which is emptied
// after that. `micReady` makes the microphone fresh again, without which `listen` throws.
beforeEach(async () => {
  recognizer.session?.onEnd();
  resetRecognizer();
  told.length = 0;
  await micReady();
});

test('a microphone that nobody looked at in the last five seconds is not listened to, but a file is', async () => {
  await clock.advance(5001);
  expect(() => listen(handlers)).toThrow('no-input-route');
  expect(recognizer.session).toBeNull();
  listen(handlers, { audioUri: 'file:///memo.m4a' });
  expect(hearing().options).toMatchObject({ audioUri: 'file:///memo.m4a', onDevice: true });
});

type Step = [text: string, isFinal?: boolean];

// The last two rows differ by one partial result. It fills `latest`, so the second "One." is no
// longer taken for a repetition and is merged into "One. One.".
test.each<[string, boolean, Step[], string[]]>([
  ['what was heard last is final when nothing else is', false, [['one'], ['one two']], ['one two']],
  [
    'one result is final, and no later one',
    false,
    [
      ['one', true],
      ['two', true],
    ],
    ['one'],
  ],
  ['silence is nothing', false, [], []],
  ['what was said before a pause stays', true, [['One.', true], ['two'], ['two three']], ['One. two three']],
  [
    'what is settled twice was said once',
    true,
    [
      ['One.', true],
      ['One.', true],
    ],
    ['One.'],
  ],
  ['what is said twice counts twice', true, [['One.', true], ['One.'], ['One.', true]], ['One. One.']],
])('%s', (_, continuous, steps, finals) => {
  listen(handlers, { continuous });
  for (const [text, isFinal = false] of steps) hearing().onResult(text, isFinal);
  hearing().onEnd();
  // The end is not whole here, because nobody called `stop`.
  expect(told.filter(([name]) => name !== 'partial')).toEqual([
    ...finals.map((text) => ['final', text]),
    ['end', false],
  ]);
});

test('a voice has a level from 0 to 1', () => {
  listen(handlers);
  // The range from -2 to 10 is spread over 0 to 1: 4 gives 6 / 12 = 0.5, and 20 is cut to 1.
  for (const volume of [-2, 4, 10, 20]) hearing().onVolume(volume);
  expect(told.map(([, level]) => level)).toEqual([0, 0.5, 1, 1]);
});

test('the silence after the last word is no error', () => {
  listen(handlers, { continuous: true });
  // Nothing is heard yet, so this one is reported; the second comes after "one" and is swallowed.
  hearing().onError('no-speech', '');
  hearing().onResult('one', false);
  hearing().onError('no-speech', '');
  expect(told.filter(([name]) => name === 'error')).toHaveLength(1);
});

test('a recognizer that never answers is left with what it heard', async () => {
  const handle = listen(handlers, { continuous: true });
  hearing().onResult('one two', false);
  handle.stop();
  // The wait after `stop` runs out here. No final result came since, so the end is not whole, even
  // though it was stopped.
  await clock.advance(3000);
  expect(told.slice(1)).toEqual([
    ['final', 'one two'],
    ['end', false],
  ]);
  expect(recognizer.session).toBeNull();
});

test('whoever begins to listen ends who listened before', () => {
  listen(handlers, { continuous: true });
  hearing().onResult('one two', false);
  const former = hearing();
  listen({ onFinal: tell('later') });
  expect(told.slice(1)).toEqual([
    ['final', 'one two'],
    ['end', false],
  ]);
  expect(recognizer.session).not.toBe(former);
  expect(recognizer.session).not.toBeNull();
});
