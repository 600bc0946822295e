import type { TextBlock } from '@ruvo/visuals/markdown/block-row';
import { openingWords } from '@ruvo/visuals/markdown/plain-text';
import { markdownReader } from '@ruvo/visuals/markdown/read-markdown';
import { memo, useMemo, useState } from 'react';
import { CONTAINED } from '#/design/surfaces/contained';
import { type Direction, directionOf } from '#/design/text/direction';
import { keepSame } from '#/state/keep-same';
import { Chapter } from './Chapter';
import { Footnotes } from './Footnotes';
import { Growing } from './Growing';
import type { TextSize } from './look';
import { Stack } from './Stack';
import { wayOf } from './way-of';

interface MarkdownProps {
  text: string;
  /** The text is still growing. */
  streaming?: boolean;
  /** It ends in the middle, perhaps of a mark or a link. */
  cutOff?: boolean;
  /** A blinking caret after the last block. As `streaming` when left out. */
  caret?: boolean;
  size?: TextSize;
  /** Paragraphs and lists end without a margin. */
  tight?: boolean;
  center?: boolean;
}

/** The one way in which the app draws what the assistant, a note or a card says. */
export const Markdown = memo(
  ({
    text,
    streaming = false,
    cutOff = false,
    caret = streaming,
    size = 'md',
    tight = false,
    center = false,
  }: MarkdownProps) => {
    const [read] = useState(stableReader);
    const { blocks, footnotes } = useMemo(
      () => read(text, streaming || cutOff),
      [read, text, streaming, cutOff],
    );
    const look = useMemo(() => ({ size, tight, center }), [size, tight, center]);
    const way = wayOfAll(blocks);
    return (
      <Growing value={streaming}>
        <Stack style={CONTAINED}>
          {chaptersOf(blocks).map((chapter, index, chapters) => (
            <Chapter
              key={index}
              blocks={chapter}
              look={look}
              whole={way}
              isFirst={index === 0}
              caret={caret && index === chapters.length - 1}
              fades={streaming}
            />
          ))}
          {footnotes.length > 0 ? <Footnotes notes={footnotes} /> : null}
        </Stack>
      </Growing>
    );
  },
);

/** Reads as `markdownReader` does, and keeps the parts of the last block that stay the same, such as the rows of a table. */
function stableReader() {
  const read = markdownReader();
  let before: readonly TextBlock[] = [];
  return (text: string, growing: boolean) => {
    const { blocks, footnotes } = read(text, growing);
    before = blocks.map((block, index) => (block === before[index] ? block : keepSame(before[index], block)));
    return { blocks: before, footnotes };
  };
}

const CHAPTER_LENGTH = 24;
const TELLING_BLOCKS = 3;

const chaptersOf = (blocks: readonly TextBlock[]) =>
  Array.from({ length: Math.ceil(blocks.length / CHAPTER_LENGTH) }, (_, index) =>
    blocks.slice(index * CHAPTER_LENGTH, (index + 1) * CHAPTER_LENGTH),
  );

/** The first blocks with words tell: a title alone may be a foreign name. */
function wayOfAll(blocks: readonly TextBlock[]): Direction | undefined {
  const openings: string[] = [];
  for (const { block } of blocks) {
    const words = openingWords(block);
    if (directionOf(words)) openings.push(words);
    if (openings.length === TELLING_BLOCKS) break;
  }
  return wayOf(openings.join(' '));
}
