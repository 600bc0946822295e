/*
 * Checks how a local choice is laid over the server's state, and when there is no state to show.
 */
import type { ModelState } from '@ruvo/client/chats/sessions-domain';
import { expect, test } from 'vitest';
import { shownModel } from './shown-model';

const state = (available: boolean): ModelState => ({
  tiers: [
    { id: 'smart', available: false },
    { id: 'fast', available },
  ],
  default: 'smart',
  choice: 'fast',
  effective: 'fast',
});

test('a choice shows at once, and null returns to the default', () => {
  // Without a second argument the state stays as it was; null is a choice of its own and takes
  // `effective` from `default`.
  expect(shownModel(state(true))).toEqual(state(true));
  expect(shownModel(state(true), 'smart')).toMatchObject({ choice: 'smart', effective: 'smart' });
  expect(shownModel(state(true), null)).toMatchObject({ choice: null, effective: 'smart' });
});

test('without any tier there is nothing to choose', () => {
  expect(shownModel(state(false), 'fast')).toBeNull();
  expect(shownModel(null, 'fast')).toBeNull();
});
