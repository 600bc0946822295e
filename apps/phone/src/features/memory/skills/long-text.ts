import { sectionEnd } from '@ruvo/visuals/markdown/section-end';

/** More than a phone reads and draws without a pause. */
const LONG = 20_000;
/** About two screens. */
const PART = 3000;

export const isLong = (text: string) => text.length > LONG;

/** What links further up or down refer to. */
const LINK_TARGET = /^ {0,3}\[[^\]^][^\]\n]*\]:.*$/gm;

/** Cuts instructions into parts that can each be read and drawn alone. */
export function partsOf(text: string): string[] {
  const parts: string[] = [];
  const targets = text.match(LINK_TARGET)?.join('\n') ?? '';
  let start = 0;
  for (let end = 0; end < text.length; ) {
    end = sectionEnd(text, end);
    if (end - start < PART && end < text.length) continue;
    parts.push(targets ? `${text.slice(start, end)}\n\n${targets}` : text.slice(start, end));
    start = end;
  }
  return parts;
}
