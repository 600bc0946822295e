/*
 * Feeds made-up acceleration samples to the detector and checks which of them complete a shake.
 */
import { expect, test } from 'vitest';
import { createShakeDetector } from './shake-detector';

/** Jolts along one axis, so far apart. */
function shakes(jolts: number[], apartMs = 100) {
  const detector = createShakeDetector(() => {});
  let x = 0;
  // The leading 0 gives the detector a first sample, which it only stores to compare with.
  return [0, ...jolts].map((jolt, index) => {
    x += jolt;
    return detector.push({ x, y: 0, z: 1, t: index * apartMs });
  });
}

test.each([
  ['to and fro', [2, -2, 2, -2], 100, true],
  ['always to one side', [2, 2, 2, 2], 100, false],
  ['too weak', [1.5, -1.5, 1.5, -1.5], 100, false],
  ['too slow', [2, -2, 2, -2], 500, false],
])('a phone that is moved %s', (_, jolts, apartMs, isShaken) =>
  expect(shakes(jolts, apartMs).some(Boolean)).toBe(isShaken),
);

test('after a shake it rests', () => {
  const many = Array.from({ length: 60 }, (_, index) => (index % 2 ? -2 : 2));
  const times = shakes(many).flatMap((isShake, index) => (isShake ? index * 100 : []));
  // The fourth jolt comes at 400 ms. Rest ends at 4400, and that jolt counts again, so the next
  // fourth one comes at 4700.
  expect(times).toEqual([400, 4700]);
});
