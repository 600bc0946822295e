const STOP_WORDS = new Set(
  'the and for with my me a an to of in on at it is what this that your you from by i can any each one'.split(
    ' ',
  ),
);

/** The words that say what a text is about. Accents, plurals and case make no difference. */
function tokensOf(text: string): Set<string> {
  const words = text
    .toLowerCase()
    .normalize('NFKD')
    .replace(/[\u0300-\u036F]/g, '')
    .split(/[^\p{L}\p{N}]+/u);
  return new Set(
    words
      .filter((word) => !STOP_WORDS.has(word))
      .map((word) => word.replace(/s$/, ''))
      .filter((word) => word.length > 2 && !STOP_WORDS.has(word)),
  );
}

/** Whether two texts ask for much the same. */
export function nearDuplicate(a: string, b: string): boolean {
  const [first, second] = [a, b].map((text) => text.trim().toLowerCase());
  if (!first || !second) return false;
  if (first === second) return true;
  const [left, right] = [tokensOf(first), tokensOf(second)];
  const shared = [...left].filter((token) => right.has(token)).length;
  return shared >= 2 && shared / Math.min(left.size, right.size) >= 0.6;
}
