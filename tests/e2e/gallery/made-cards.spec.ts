/*
 * Makes 600 cards from seeds, damages some and sends them one after another to an open page. What
 * the page shows for each is compared with the verdict of `validateCard`, so drawing and
 * validation have to agree.
 */
import { damageCard } from '@ruvo/protocol/live-cards/testing/damage-card';
import { madeCard } from '@ruvo/protocol/live-cards/testing/made-card';
import { validateCard } from '@ruvo/protocol/live-cards/validate-card';
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { expect, test } from './gallery';

const CARDS = 600;

test('cards are drawn, and damaged ones refused', async ({ page, gallery }) => {
  await gallery.open('made-cards');
  const cards = Array.from({ length: CARDS }, (_, seed) => {
    const random = seededRandom(seed);
    // The round trip through JSON leaves plain data, as a card would arrive. Odd seeds are then
    // damaged; a seed gives the same card on each run.
    const card = JSON.parse(JSON.stringify(madeCard(random)));
    if (seed % 2) damageCard(card, random);
    return card;
  });
  const shown = await page.evaluate(async (specs) => {
    const seen: string[] = [];
    for (const spec of specs) {
      dispatchEvent(new CustomEvent('input', { detail: spec }));
      // After what is typed, React draws before anything else happens.
      await null;
      const text = document.body.textContent ?? '';
      const isRefused = text.includes("This card can't be shown");
      seen.push(isRefused ? 'refused' : text.includes(spec.title) ? 'drawn' : 'missing');
    }
    return seen;
  }, cards);
  // Asks the validator, not the seed: a damaged card that still passes has to be drawn.
  expect(shown).toEqual(cards.map((card) => (validateCard(card).length > 0 ? 'refused' : 'drawn')));
});
