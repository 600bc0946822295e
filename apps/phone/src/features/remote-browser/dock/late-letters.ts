/** A phone shows for so long what its field held before it was emptied. */
const SPENT_MS = 300;

/**
 * What a field holds that was emptied so long ago. A phone may add a letter to the text that was there, and tell both: but that
 * text went into another field of the page, or another page, and may be a password.
 */
export const lettersSince = (spent: string, sinceMs: number, held: string): string =>
  sinceMs < SPENT_MS && held.length > spent.length && held.startsWith(spent)
    ? held.slice(spent.length)
    : held;
