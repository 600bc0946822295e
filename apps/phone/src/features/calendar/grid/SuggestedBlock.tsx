/*
 * Shows a suggested time as a dashed block that can be pressed, placed by its start and sized by
 * its length. It takes its measures from the same grid as the events, and a press hands the
 * suggestion back to the parent.
 */
import { isSameDay, minutesOfDay } from '@ruvo/client/time/days';
import { fmtLongDay, fmtTimeRange } from '@ruvo/client/time/time-formats';
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { themed } from '#/design/themed';
import type { SuggestedTime } from '#/features/calendar/suggested-times';
import { trf } from '#/i18n/lookup';
import { BlockWords } from './BlockWords';
import { blockLook } from './block-look';
import { heightOf } from './event-place';
import { type Grid, lengthOf, xOf, yOf } from './grid-drags';

interface SuggestedBlockProps {
  block: SuggestedTime;
  grid: Grid;
  onOpen: (block: SuggestedTime) => void;
}

/** Time that is proposed for something. */
export const SuggestedBlock = memo(function SuggestedBlock(props: SuggestedBlockProps) {
  const { block, grid, onOpen } = props;
  const span = { start: Date.parse(block.start), end: Date.parse(block.end) };
  // The start alone decides the column; a suggestion that starts on none of the days shown draws
  // nothing.
  const index = grid.days.findIndex((day) => isSameDay(day, span.start));
  if (index < 0) return null;
  // Short suggestions get the least height of a block, so they can still be read and pressed.
  const height = heightOf(lengthOf(span), grid.scale);
  // The words get what the block leaves inside. Of the 16 taken off the width, 4 are the gaps
  // beside the block, 10 its padding and 2 its borders: a column of 100 leaves 84. The 4 taken off
  // the height are padding and borders too. Change these numbers together with the styles.
  return (
    <Press
      scale={0.98}
      accessibilityLabel={verbatim(trf('Suggested: {title}', { title: block.title }))}
      value={speak(verbatim(fmtLongDay(span.start)), verbatim(fmtTimeRange(span.start, span.end)))}
      onPress={() => onOpen(block)}
      style={[
        blockLook.block,
        styles.block,
        {
          top: yOf(minutesOfDay(span.start), grid.scale),
          height,
          start: xOf(index, grid) + 2,
          width: grid.colW - 4,
        },
      ]}
    >
      <BlockWords title={block.title} width={grid.colW - 16} height={height - 4} />
    </Press>
  );
});

const styles = themed(() =>
  StyleSheet.create({
    block: {
      paddingVertical: 1,
      paddingHorizontal: 5,
      borderWidth: 1,
      borderStyle: 'dashed',
      borderColor: colors.accent,
      backgroundColor: colors.bg,
    },
  }),
);
