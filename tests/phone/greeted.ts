import type { Kept } from './messages';

/** The owner of this phone has read before what Ruvo can do. */
export const greeted = (kept: Kept = { items: [], secrets: [] }): Kept => ({
  ...kept,
  items: [['ostrel.onboarding.v1', '{"seen":true}'], ...kept.items],
});
