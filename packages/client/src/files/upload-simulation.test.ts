// Uploads of every size over networks that break, repeat, are silent and answer late, to servers that misstate how far they are.
// A failure names its seed; `SEED=123 npx vitest run upload-simulation` plays that one again.

import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { expect, test, vi } from 'vitest';
import { playedBytes, UploadServer } from '../testing/upload-server';
import { uploadFile } from './upload-file';

vi.setConfig({ testTimeout: 60_000 });

/**
 * Seeds 1 to 300, or the single one from the environment.
 */
const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: 300 }, (_, i) => i + 1);
const MB = 1024 ** 2;
const DAY = 86_400_000;

async function upload(seed: number, isGoodDay: boolean) {
  const random = seededRandom(seed);
  // Seeds take turns at up to 1 MB, up to 200 MB, and the edges around 0 and the single-request
  // limit: seed 8 gives 0 bytes, seed 11 gives 1 MB + 1.
  const size = Math.floor([random() * MB, random() * 200 * MB, [0, 1, MB, MB + 1][seed % 4]!][seed % 3]!);
  // The cube keeps trouble low in many runs: 0.5 becomes 0.125. The speed spans 10 to 10,000
  // evenly by magnitude, and lies occur in about half of the bad days.
  const server = new UploadServer(seed, {
    unlucky: isGoodDay ? 0 : random() ** 3,
    speed: 10 ** (1 + 3 * random()),
    lies: isGoodDay || random() < 0.5 ? 0 : random() / 10,
  });
  const cancel = new AbortController();
  // On the server's own clock, so a seed cancels at the same moment each time it is played.
  if (!isGoodDay && random() < 0.1) server.clock.after(random() * 60_000, () => cancel.abort());

  const reported: number[] = [];
  const source = { name: 'a', size, data: playedBytes };
  const outcome = uploadFile(server, source, {
    signal: cancel.signal,
    onProgress: (sent, total, now) => {
      expect(total).toBe(size);
      expect(now?.inFlight[1] ?? size).toBeLessThanOrEqual(size);
      reported.push(sent);
    },
    // Does nothing, but its presence makes the upload read the head of the file first.
    onContentCheck() {},
  }).then(
    (info) => ({ info, error: undefined }),
    (error: Error) => ({ info: undefined, error }),
  );
  let ended = false;
  void outcome.then(() => {
    ended = true;
  });
  // Goes hour by hour and stops once the upload has settled; a promise can't be asked for its
  // state, hence the flag.
  for (let hours = 0; !ended && hours < 24; hours++) await server.clock.advance(DAY / 24);
  expect(ended, 'it ended within a day').toBe(true);
  return { server, size, reported, cancelled: cancel.signal.aborted, ...(await outcome) };
}

const isRising = (values: number[]) => values.every((value, index) => value >= (values[index - 1] ?? 0));

test('an upload has the right bytes, or says why not', async () => {
  const outcomes = { whole: 0, failed: 0, cancelled: 0 };
  for (const seed of SEEDS) {
    const { server, size, reported, cancelled, info, error } = await upload(seed, false);
    expect(isRising(reported), `seed ${seed}: progress only rises`).toBe(true);
    if (info) {
      expect(server.stored.get(info.id), `seed ${seed}: the stored bytes`).toBe(size);
      expect(reported.at(-1)).toBe(size);
      outcomes.whole++;
    } else {
      expect(error?.message, `seed ${seed}: why it failed`).toBeTruthy();
      if (cancelled) outcomes.cancelled++;
      else outcomes.failed++;
    }
  }
  // Guards the simulation itself: each outcome has to occur more than 10 times, or the checks
  // above would prove little. A single seed can't meet that.
  if (SEEDS.length > 1) expect(Math.min(...Object.values(outcomes))).toBeGreaterThan(10);
});

test('without trouble every file arrives', async () => {
  for (const seed of SEEDS.slice(0, 50)) {
    const { server, size, info, error } = await upload(seed, true);
    // Some seeds give an empty file, which is refused even on a good day.
    if (size === 0) expect(error?.message).toBe("“a” is empty (0 bytes), so there's nothing to send.");
    else expect(server.stored.get(info?.id ?? ''), `seed ${seed}: ${error}`).toBe(size);
  }
});
