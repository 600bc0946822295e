// How much the assistant asks, in plain values: the start of the app needs no more of the review modes.

export const MODES = ['manual', 'smart', 'auto'] as const;

const LEGACY_MODES = new Map<unknown, string>([
  ['always', 'manual'],
  ['actions', 'manual'],
  ['never', 'auto'],
]);

/** Reads the names that older records hold; anything else comes back unchanged. */
export const normalizeReviewMode = (value: unknown) => LEGACY_MODES.get(value) ?? value;

/** An unknown mode counts as the one that always asks. */
const rankOf = (mode: unknown) => Math.max(0, MODES.indexOf(normalizeReviewMode(mode) as 'manual'));

/** Whether the assistant asks less in this mode than in the other. */
export const asksLess = (mode: unknown, than: unknown) => rankOf(mode) > rankOf(than);
