// Texts that nobody has written: suggestions, starters, what a scanned code calls for. They are added to what stands in the
// composer, and as long as nobody has touched them, the next one takes their place.

export interface Proposal {
  /** What was written without it. */
  before: string;
  /** The same with it. */
  after: string;
}

/** Nothing replaces what somebody wrote: more of it begins on a line of its own. */
export const addText = (text: string, more: string): string => (text.trim() ? `${text}\n${more}` : more);

/** `last`: the proposal before it. */
export function propose(text: string, more: string, last?: Proposal): Proposal {
  const before = withdraw(text, last);
  return { before, after: addText(before, more) };
}

/** The text without a proposal that nobody has touched. */
export const withdraw = (text: string, last?: Proposal): string =>
  last?.after === text ? last.before : text;
