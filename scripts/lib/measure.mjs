// Times each bench against its baseline, in turns, and prints the ratio of the medians.
const ROUNDS = 9;
const LONG_ENOUGH_MS = 20;

async function time(work, times) {
  const begun = performance.now();
  for (let i = 0; i < times; i++) {
    const result = work();
    if (result instanceof Promise) await result;
  }
  return (performance.now() - begun) / times;
}

/** How often a quick function runs in a round, so that the clock can tell it from nothing. */
async function repeats(work) {
  await work();
  const once = await time(work, 1);
  return Math.max(1, Math.min(100_000, Math.ceil(LONG_ENOUGH_MS / Math.max(once, 0.0001))));
}

const median = (values) => values.sort((a, b) => a - b)[values.length >> 1];

export async function measure(benches) {
  for (const { name, limit, baseline, run } of benches) {
    const times = { baseline: await repeats(baseline), run: await repeats(run) };
    const taken = { baseline: [], run: [] };
    for (let round = 0; round < ROUNDS; round++) {
      globalThis.gc?.();
      taken.baseline.push(await time(baseline, times.baseline));
      taken.run.push(await time(run, times.run));
    }
    const ratio = median(taken.run) / median(taken.baseline);
    const within = ratio <= limit;
    if (!within) process.exitCode = 1;
    console.log(`${within ? '✓' : '✗'} ${ratio.toFixed(2).padStart(7)} × (at most ${limit})  ${name}`);
  }
}
