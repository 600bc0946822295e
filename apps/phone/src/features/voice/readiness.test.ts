/*
 * Sets the played recognizer to several mixes of recognition and microphone and expects what
 * voiceReady makes of them, then checks how a permission answer is reduced to one state.
 */
import './testing/mock-voice';
import { beforeEach, expect, test } from 'vitest';
import { permissionState } from './permission';
import { voiceReady } from './readiness';
import { recognizer, resetRecognizer } from './testing/played-recognizer';

beforeEach(resetRecognizer);

// A file never asks the microphone: "no-input" doesn't matter to it, and in the last row
// "simulator" can't be learned, so the reason is "unavailable".
test.each([
  [true, { ok: true }, undefined, { ok: true }],
  [true, { ok: false, reason: 'no-input' }, undefined, { ok: false, reason: 'no-input' }],
  [true, { ok: false, reason: 'no-input' }, 'file:///memo', { ok: true }],
  [false, { ok: true }, undefined, { ok: false, reason: 'unavailable' }],
  [false, { ok: false, reason: 'simulator' }, undefined, { ok: false, reason: 'simulator' }],
  [false, { ok: false, reason: 'simulator' }, 'file:///memo', { ok: false, reason: 'unavailable' }],
] as const)('recognition %s, microphone %j, file %s: %j', async (available, microphone, file, readiness) => {
  Object.assign(recognizer, { available, microphone });
  expect(await voiceReady(file)).toEqual(readiness);
});

// The order of the checks counts: a restriction outweighs a granted permission.
test.each([
  [{ granted: true, status: 'granted', canAskAgain: true, restricted: true }, 'restricted'],
  [{ granted: true, status: 'granted', canAskAgain: true }, 'granted'],
  [{ granted: false, status: 'denied', canAskAgain: false }, 'blocked'],
  [{ granted: false, status: 'denied', canAskAgain: true }, 'ask'],
  [undefined, 'ask'],
])('%j means "%s"', (answer, state) => {
  expect(permissionState(answer)).toBe(state);
});
