/*
 * Checks that `ReadAloud` refuses to speak while the recognizer is open, and speaks again once
 * that has ended or was aborted.
 */
import '#/features/voice/testing/mock-voice';
import { expect, test, vi } from 'vitest';
import { listen } from '#/features/voice/listen';
import { micReady } from '#/features/voice/readiness';
import { hearing } from '#/features/voice/testing/played-recognizer';
import { ReadAloud } from './read-aloud';

// Makes no sound and reports no word, so a reading stays at word 0.
vi.mock('#/platform/speech-output', () => ({ LONGEST_UTTERANCE: 200, utter() {}, hush() {} }));

test.each([
  ['until the recognizer has ended', () => hearing().onEnd()],
  ['until it was cut off', (handle: ReturnType<typeof listen>) => handle.abort()],
])('an answer is not read into an open microphone, %s', async (_, end) => {
  const aloud = new ReadAloud();
  await micReady();
  const handle = listen({ onFinal() {} });
  aloud.read('a', 'Hello');
  // The refused answer isn't queued: it takes a new `read` to hear anything.
  expect(aloud.view.getState()).toBeNull();
  end(handle);
  aloud.read('b', 'Hello');
  expect(aloud.view.getState()).toMatchObject({ turnId: 'b', word: 0 });
});
