// Cards by the thousand, from seeds: `SEED=n` plays one again.

import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { expect, test, vi } from 'vitest';
import { actionChipText } from './action-chip-text';
import type { CardSpec } from './card-spec';
import { cardText } from './card-text';
import { mergeValues, valuesToSend } from './card-values';
import { foldCards } from './fold-cards';
import { formErrors } from './form-errors';
import { damageCard, type Spot, spotsIn } from './testing/damage-card';
import { madeCard } from './testing/made-card';
import { parseUiAction, uiActionText } from './ui-action';
import { validateCard } from './validate-card';
import { cardActions } from './walk-nodes';

// A test here makes and checks thousands of cards in one go, so each gets 30 seconds in place of
// the default limit.
vi.setConfig({ testTimeout: 30_000 });

/**
 * SEED replaces the whole range, whatever the count. SEED=0 works too, since the variable is the
 * text "0", which is truthy.
 */
const seeds = (count: number) =>
  process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: count }, (_, seed) => seed);

/**
 * The random source is handed back with the card and goes on where the card left off, so the
 * damage done later repeats with the same seed as well.
 */
const cardOf = (seed: number) => {
  const random = seededRandom(seed);
  // The round trip through JSON drops the members that madeCard left undefined, as they would be
  // missing from a card that was sent. Without it spotsIn would list places that hold nothing.
  const card: CardSpec = JSON.parse(JSON.stringify(madeCard(random)));
  return { card, random };
};

/** Whatever can be done with a card that is drawn. */
function use(card: CardSpec) {
  const values = mergeValues(card, new Map());
  formErrors(card, values);
  cardText(card);
  const sent = valuesToSend(card, values);
  for (const { id: action_id, label } of cardActions(card)) {
    const line = uiActionText({ card_id: 'c', version: 1, action_id, label, values: sent ?? new Map() });
    const press = parseUiAction(line);
    expect(press?.action_id).toBe(action_id);
    // A line that does not parse has already failed the expectation above, so this condition only
    // narrows the type.
    if (press) actionChipText(press, card);
  }
}

test('sound cards have no errors and can be used', () => {
  for (const seed of seeds(5000)) {
    const { card } = cardOf(seed);
    expect(validateCard(card), `seed ${seed}`).toEqual([]);
    use(card);
  }
});

/** A text whose loss is told at its place and has no other consequences. */
const isPlainText = ({ holder, key, path }: Spot) =>
  typeof holder[key] === 'string' &&
  !['id', 'type', 'action'].includes(key) &&
  !(key === 'value' && holder.type === 'choice') &&
  !/\.(?:fields\[\d+\]\.kind|graph\..*|parents\[.*|value\[.*)$/.test(path);

test('what is wrong is told in the order of the card', () => {
  for (const seed of seeds(2500)) {
    const { card, random } = cardOf(seed);
    // Comparing the order works only because spotsIn walks members as they are written and
    // madeCard writes them as they are checked.
    const texts = spotsIn(card).filter(isPlainText);
    const share = random();
    // With a share of 0.3 and draws of 0.5, 0.2 and 0.9 the first text is spoiled for its index,
    // the second for its draw, and the third stays. At least one error is thus expected wherever
    // there is a text.
    const wrong = texts.filter((_, index) => random() < share || index === 0);
    for (const { holder, key } of wrong) holder[key] = 7;
    const errors = validateCard(card);
    // Only the first 20 are compared, because the check tells no more than 20 errors.
    expect(
      errors.map(({ path }) => path),
      `seed ${seed}`,
    ).toEqual(wrong.slice(0, 20).map(({ path }) => path));
  }
});

test('whatever stands in a card, it is refused or can be used', () => {
  let refused = 0;
  for (const seed of seeds(2500)) {
    const { card, random } = cardOf(seed);
    damageCard(card, random);
    try {
      const errors = validateCard(card);
      expect(errors.length).toBeLessThanOrEqual(20);
      if (errors.length === 0) use(card);
      else refused++;

      // A chat folds cards before anybody has checked them, and tells of presses on them.
      const patch = [
        { id: 'n1', remove: true },
        { id: 'n2', set: card },
        { id: '$card', set: { done: 1 } },
      ];
      const show = { id: '1', name: 'ui_show', args: { spec: card }, result: { json: { card_id: 'c' } } };
      const update = { id: '2', name: 'ui_update', args: { card_id: 'c', patch } };
      const spec = foldCards([show, update]).get('c')?.spec;
      const values = { n1: ['1'], n2: 'a', n3: { a: 'ours' } };
      actionChipText(
        { type: 'ui_action', card_id: 'c', version: 1, action_id: 'n1', label: 'L', values },
        spec,
      );
    } catch (error) {
      // Failed expectations land here too, so each failure names the seed that plays it again and
      // keeps the first error as its cause.
      throw new Error(`seed ${seed}`, { cause: error });
    }
  }
  // At least half of the 2500 cards must be refused, or the damage tests little. A single seed may
  // give a sound card, so -1 lets a count of 0 pass.
  expect(refused).toBeGreaterThan(process.env.SEED ? -1 : 1250);
});
