import { expect, test } from './app';
import { live, planOf } from './monkey/live';

// Short lives, always the same. `npm run monkey` lives long ones, and new ones each time.
for (const seed of [1, 2, 3]) {
  test(`an impatient monkey finds nothing wrong in its life ${seed}`, async ({ service }) => {
    // When something is wrong, it looks long and closely before it says so.
    test.setTimeout(300_000);
    const { steps, troubles } = await live({ server: service.url, seed, plan: planOf(seed, 12) });
    expect(troubles, steps.join('\n')).toEqual([]);
  });
}
