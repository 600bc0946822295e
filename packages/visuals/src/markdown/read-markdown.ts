// Reads a text that grows, such as an answer that arrives word by word. Only what the new words can change is read again:
// everything else stays the same object, and so keeps its picture on screen.

import type { TextBlock } from './block-row';
import type { Inline } from './blocks';
import { CutText } from './cut-text';
import { Page } from './page';

export interface Footnote {
  number: number;
  tokens: readonly Inline[];
}

interface Reading {
  blocks: readonly TextBlock[];
  footnotes: readonly Footnote[];
}

/** Returns what reads a text, time after time. `growing` says that more of it will come. */
export function markdownReader(): (text: string, growing?: boolean) => Reading {
  const cut = new CutText();
  /** What all sections but the last say, and how many they are. */
  let page = new Page(cut.links);
  let settled = 0;
  let footnotes: readonly Footnote[] = [];

  return (text, growing = false) => {
    const kept = cut.update(text.includes('\r') ? text.replace(/\r\n?/g, '\n') : text, growing);
    const { sections, links } = cut;
    if (kept < settled || links !== page.links) {
      page = new Page(links);
      settled = 0;
    }
    for (const section of sections.slice(settled, -1)) page.add(section);
    settled = Math.max(0, sections.length - 1);

    const whole = new Page(links, page);
    for (const section of sections.slice(settled)) whole.add(section);
    footnotes = keepSame(footnotes, footnotesOf(whole, growing));
    return { blocks: whole.row.blocks, footnotes };
  };
}

const NONE: readonly never[] = [];

function footnotesOf({ numbers, notes }: Page, growing: boolean): Footnote[] {
  return [...new Set([...numbers.keys(), ...notes.keys()])]
    .map((id, index) => ({ number: index + 1, tokens: notes.get(id) ?? NONE }))
    .filter(({ tokens }) => tokens.length > 0 || !growing);
}

function keepSame(before: readonly Footnote[], now: Footnote[]): readonly Footnote[] {
  const isSame =
    now.length === before.length &&
    now.every(
      ({ number, tokens }, index) => before[index]?.number === number && before[index]?.tokens === tokens,
    );
  return isSame ? before : now;
}
