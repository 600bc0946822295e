import { cutText } from '@ruvo/protocol/values/cut-text';

/** Where words have no blanks between them, sentences have none either. */
const SENTENCE_END = /[.!?…؟]["'”’)\]]*\s|[。！？।]["'”’」』）)\]]*\s?/g;
const CLAUSE_END = /[、，]/g;

/** Where the first piece of a text ends: after a sentence if it can be, after a clause or a word, or within one. */
function cutWithin(text: string, longest: number): number {
  const head = text.slice(0, longest);
  for (const mark of [SENTENCE_END, CLAUSE_END]) {
    const last = [...head.matchAll(mark)].at(-1);
    if (last) return last.index + last[0].length;
  }
  return head.lastIndexOf(' ') + 1 || cutText(text, longest).length;
}

/** Cuts a text for synthesizers, which refuse long ones. Nothing is lost between the pieces. */
export function speechPieces(text: string, longest: number): string[] {
  const pieces: string[] = [];
  let rest = text;
  while (rest.length > longest) {
    const end = cutWithin(rest, longest);
    pieces.push(rest.slice(0, end));
    rest = rest.slice(end);
  }
  return rest ? [...pieces, rest] : pieces;
}
