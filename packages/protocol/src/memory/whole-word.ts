/** Finds words that stand alone. `\b` would take the "ñ" of "Iñaki" for the end of an "I". */
export const wholeWord = (words: string, flags = '') =>
  new RegExp(`(?<![\\p{L}\\p{N}_])(?:${words})(?![\\p{L}\\p{N}_])`, `${flags}u`);
