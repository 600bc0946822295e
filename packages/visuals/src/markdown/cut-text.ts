import { replySource } from '@ruvo/protocol/files/media-links';
import { clamp } from '@ruvo/protocol/values/clamp';
import { fencedCodeEnd, splitFencedCode } from './fenced-code';
import { finishText } from './finish-text';
import { definitionsIn, type Links, mergeLinks } from './lex-markdown';
import { type PreparedMarkdown, prepareMarkdown } from './prepare-markdown';
import { searcher } from './searcher';
import { sectionEnd, tableHead } from './section-end';

/** A part of a text that can be read by itself, but for what its footnotes and links refer to. */
export interface Section extends PreparedMarkdown {
  source: string;
  /** Where it ends in the text. */
  end: number;
  /** The link definitions that stand in it. */
  defines?: Links;
  /** The head of the table with which it begins. */
  head?: string;
  /** The rows of that table began in the section before. */
  goesOn?: boolean;
}

/** The table whose rows begin at that place. */
function tableAt(text: string, at: number, before?: Section): Pick<Section, 'head' | 'goesOn'> {
  if (text.charAt(at) !== '|') return {};
  if (before?.head && !/\n[ \t]*\n/.test(before.md)) return { head: before.head, goesOn: true };
  return { head: tableHead(text, at) };
}

/** What ends a formula that nothing else has ended. */
const CODE = '\n```';

/** A text in sections. When it grows, those that nothing has happened to stay the same objects. */
export class CutText {
  readonly sections: Section[] = [];
  /** The link definitions of the whole text: the same object as long as they are the same. */
  links = mergeLinks([]);
  private text = '';
  /** Whether a formula may have been opened that has no end yet. */
  private awaits = false;

  /** Returns how many of the first sections have stayed. */
  update(text: string, growing: boolean): number {
    const { sections } = this;
    const kept = this.countUnchanged(text);
    const gone = sections.splice(kept);
    this.text = text;

    const next = searcher(text);
    for (let at = sections.at(-1)?.end ?? 0; at < text.length; at = sections.at(-1)?.end ?? text.length) {
      const table = tableAt(text, at, sections.at(-1));
      const cut = (end: number) => prepare(text, at, end, growing && end === text.length, table);
      let section = cut(sectionEnd(text, at, at, table.head !== undefined));
      for (let joined = 0; section.awaits; joined += 1) {
        const { end } = section;
        const close = next(section.awaits, end);
        const code = next(CODE, end - 1);
        if (close >= code) break;
        // Ever longer steps: a chain of formulas isn't read again for each of them.
        const step = joined < 8 ? 0 : 2 * end - at;
        section = cut(sectionEnd(text, at, clamp(close, step, code)));
      }
      sections.push(section);
      this.awaits ||= section.awaits !== undefined;
    }
    if ([...gone, ...sections.slice(kept)].some(({ defines }) => defines)) this.updateLinks();
    return kept;
  }

  /** The last section that is still there doesn't count: it may go on now. */
  private countUnchanged(text: string): number {
    const { sections } = this;
    // Texts of the same length compare much faster than section by section.
    const hasGrown = text.slice(0, this.text.length) === this.text;
    const next = searcher(text);
    const isChanged = ({ source, end, awaits }: Section) =>
      (!hasGrown && !text.startsWith(source, end - source.length)) ||
      (awaits && next(awaits, end) < next(CODE, end - 1));
    const changed = hasGrown && !this.awaits ? -1 : sections.findIndex(isChanged);
    return Math.max(0, (changed < 0 ? sections.length : changed) - 1);
  }

  private updateLinks() {
    const links = mergeLinks(
      this.sections.map(({ defines }) => defines).filter((defines) => defines !== undefined),
    );
    const names = Object.keys(links);
    const isSame =
      names.length === Object.keys(this.links).length &&
      names.every((name) => links[name] === this.links[name]);
    if (!isSame) this.links = links;
  }
}

/** Half a line that will end the code. */
const HALF_FENCE = /\n[ \t]*(?:`{1,2}|~{1,2})$/;

function prepare(
  text: string,
  start: number,
  end: number,
  growing: boolean,
  table: ReturnType<typeof tableAt>,
): Section {
  const source = text.slice(start, end);
  const isFenced = /^[`~]/.test(source) && fencedCodeEnd(source, 0) !== undefined;
  if (isFenced || /^(?: {4}|\t)/.test(source)) {
    const md = growing ? source.replace(HALF_FENCE, '') : source;
    return { source, end, md, math: [], written: [], footnotes: [], referenced: 0 };
  }
  const whole = table.goesOn ? table.head + source : source;
  const pieces = splitFencedCode(whole).map((piece, index, { length }) =>
    index % 2 ? piece : replySource(piece, growing && index === length - 1),
  );
  const prepared = prepareMarkdown(pieces.join(''), growing);
  // Half a definition would make the links lead astray.
  if (growing) return { ...prepared, ...table, md: finishText(prepared.md), source, end };
  return { ...prepared, ...table, source, end, defines: definitionsIn(prepared.md) };
}
