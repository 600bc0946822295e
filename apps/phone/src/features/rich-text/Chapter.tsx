import type { TextBlock } from '@ruvo/visuals/markdown/block-row';
import { memo } from 'react';
import type { Direction } from '#/design/text/direction';
import { Block } from './Block';
import type { Look } from './look';
import { Stack } from './Stack';

interface ChapterProps {
  blocks: readonly TextBlock[];
  look: Look;
  /** Which way the whole text runs. */
  whole: Direction | undefined;
  /** Nothing stands above it. */
  isFirst: boolean;
  /** The next words will follow it. */
  caret: boolean;
  /** New blocks come in softly. */
  fades: boolean;
}

/**
 * Some blocks of a long text. With each new word React looks at every part of what has changed: at a few chapters rather than
 * at hundreds of blocks.
 */
export const Chapter = memo(
  ({ blocks, isFirst, caret, ...block }: ChapterProps) => (
    <Stack>
      {blocks.map((text, index) => (
        <Block
          key={index}
          {...block}
          block={text}
          isFirst={isFirst && index === 0}
          caret={caret && index === blocks.length - 1}
        />
      ))}
    </Stack>
  ),
  // That no more words will come redraws nothing.
  (before, now) =>
    before.blocks.length === now.blocks.length &&
    before.blocks.every((block, index) => block === now.blocks[index]) &&
    before.look === now.look &&
    before.whole === now.whole &&
    before.caret === now.caret,
);
