import { isSameDay, minutesOfDay } from '@ruvo/client/time/days';
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { themed } from '#/design/themed';
import type { SuggestedTime } from '#/features/calendar/suggested-times';
import { trf } from '#/i18n/lookup';
import { BLOCK_MAX_SCALE, blockLook } from './block-look';
import { heightOf } from './event-place';
import { GUTTER, lengthOf, yOf } from './grid-drags';

interface SuggestedBlockProps {
  block: SuggestedTime;
  days: readonly number[];
  colW: number;
  onOpen: (block: SuggestedTime) => void;
}

/** Time that is proposed for something. */
export const SuggestedBlock = memo(function SuggestedBlock(props: SuggestedBlockProps) {
  const { block, days, colW, onOpen } = props;
  const span = { start: Date.parse(block.start), end: Date.parse(block.end) };
  const index = days.findIndex((day) => isSameDay(day, span.start));
  if (index < 0) return null;
  return (
    <Press
      scale={0.98}
      accessibilityLabel={verbatim(trf('Suggested: {title}', { title: block.title }))}
      onPress={() => onOpen(block)}
      style={[
        blockLook.block,
        styles.block,
        {
          top: yOf(minutesOfDay(span.start)),
          height: heightOf(lengthOf(span)),
          start: GUTTER + index * colW + 2,
          width: colW - 4,
        },
      ]}
    >
      <Text numberOfLines={2} maxFontSizeMultiplier={BLOCK_MAX_SCALE} style={blockLook.title}>
        {verbatim(block.title)}
      </Text>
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
