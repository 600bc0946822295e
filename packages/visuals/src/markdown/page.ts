import { eduLink } from '@ruvo/protocol/learning/edu-link';
import type { MarkedToken } from 'marked';
import { BlockRow, type TextBlock } from './block-row';
import type { Inline } from './blocks';
import { cardOwners, type EduCard } from './card-owners';
import type { Section } from './cut-text';
import { type Links, lexMarkdown } from './lex-markdown';
import { plainText } from './plain-text';
import { sectionEnd } from './section-end';
import { readLine, toBlocks, withTokens } from './to-blocks';

/** What a section says. */
interface Part {
  blocks: readonly (TextBlock | null)[];
  /** The texts of the footnotes that it defines. */
  notes: readonly (readonly [id: string, text: readonly Inline[]])[];
  /** The definitions in which its links were looked up. */
  links: Links;
}

const known = new WeakMap<Section, Part>();

/** Brackets that no address follows are a link only if their words are defined somewhere. */
const MAY_REFER = /\](?!\()/;

/** What a text says up to some place. */
export class Page {
  readonly row: BlockRow;
  /** The numbers of the footnotes by their names. */
  readonly numbers: Map<string, number>;
  /** The texts of the footnotes by their names. */
  readonly notes: Map<string, readonly Inline[]>;
  /** The study items that have their card already. */
  private readonly shown: Set<string>;

  constructor(
    readonly links: Links,
    before?: Page,
  ) {
    this.row = new BlockRow(before?.row);
    this.numbers = new Map(before?.numbers);
    this.notes = new Map(before?.notes);
    this.shown = new Set(before?.shown);
  }

  add(section: Section) {
    for (const { id } of section.footnotes.slice(0, section.referenced)) {
      if (!this.numbers.has(id)) this.numbers.set(id, this.numbers.size + 1);
    }
    const { blocks, notes } = this.partOf(section);
    for (const [id, text] of notes) this.notes.set(id, text);
    for (const [index, block] of blocks.entries()) {
      this.row.add(block, index === 0 && section.goesOn);
      for (const { kind, id } of block?.cards ?? []) this.shown.add(eduLink(kind, id));
    }
  }

  private partOf(section: Section): Part {
    const before = known.get(section);
    if (before && (before.links === this.links || !MAY_REFER.test(section.md))) return before;
    const part = this.read(section);
    known.set(section, part);
    return part;
  }

  private read(section: Section): Part {
    const { links, numbers } = this;
    const meanings = { ...section, links, numbers };
    const tokens = lexInPieces(section.md, links);
    const cards = cardOwners(tokens, this.shown);
    const withPlainLabel = (card: EduCard) => ({
      ...card,
      label: plainText(readLine(card.label, meanings)),
    });
    const blocks = tokens.flatMap((token, index) => {
      const [block] = toBlocks([token], meanings);
      if (block) return { block, cards: (cards.get(index) ?? []).map(withPlainLabel) };
      return token.type === 'space' ? [] : null;
    });
    const notes = section.footnotes.filter(({ text }) => text);
    return { links, blocks, notes: notes.map(({ id, text }) => [id, withTokens(text, meanings)]) };
  }
}

/** Formulas within a section have become blocks of their own, and there may be thousands. */
function lexInPieces(md: string, links: Links): MarkedToken[] {
  const tokens: MarkedToken[][] = [];
  for (let at = 0; at < md.length; ) {
    const end = sectionEnd(md, at);
    tokens.push(lexMarkdown(md.slice(at, end), links));
    at = end;
  }
  return tokens.flat();
}
