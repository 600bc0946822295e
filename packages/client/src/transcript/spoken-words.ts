/** A message without the mark of those that were spoken. */
export function spokenWords(text: string): { words: string; isSpoken: boolean } {
  const words = text.replace(/^\[voice\]\s*/, '');
  return { words, isSpoken: words !== text };
}
