const PIECE = /[^.!?\n]+[.!?]+["')\]]*(?:\s+|$)|[^\n]+\n+/y;

/** The complete sentences with which a growing text begins, and what follows them. */
export function takeSentences(text: string): { sentences: string[]; rest: string } {
  const sentences: string[] = [];
  let end = 0;
  PIECE.lastIndex = 0;
  for (let piece = PIECE.exec(text); piece; piece = PIECE.exec(text)) {
    end = PIECE.lastIndex;
    const sentence = piece[0].trim();
    if (sentence) sentences.push(sentence);
  }
  return { sentences, rest: text.slice(end) };
}
