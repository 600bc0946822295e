// Times each bench and its baseline in turns, and prints the ratio of their medians.
const ROUNDS = 9;
const LONG_ENOUGH_MS = 20;
const WARM_UP_MS = 200;

async function time(work, times) {
  const begun = performance.now();
  for (let i = 0; i < times; i++) {
    const result = work();
    if (result instanceof Promise) await result;
  }
  return (performance.now() - begun) / times;
}

/**
 * How often to run a function in each round, so that the time is long enough to measure. Finding out also warms the
 * function up.
 */
async function repeats(work) {
  let times = 0;
  let taken = 0;
  for (let next = 1; taken < WARM_UP_MS; next *= 2) {
    taken += next * (await time(work, next));
    times += next;
  }
  return Math.ceil((times * LONG_ENOUGH_MS) / taken);
}

const median = (values) => values.sort((a, b) => a - b)[values.length >> 1];

export async function measure(benches) {
  for (const { name, limit, baseline, run, reset } of benches) {
    await reset?.();
    const times = { baseline: await repeats(baseline), run: await repeats(run) };
    const taken = { baseline: [], run: [] };
    for (let round = 0; round < ROUNDS; round++) {
      await reset?.();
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
