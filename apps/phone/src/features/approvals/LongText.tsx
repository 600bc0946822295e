import { useState } from 'react';
import { StyleSheet, type TextStyle, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { useFontScale } from '#/design/text/font-scale';
import { Text, type TextProps } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { useKeptChoice } from '#/state/kept-choice';

interface LongTextProps extends Pick<TextProps, 'selectable' | 'role' | 'aria-level'> {
  children: string;
  /** How many lines show at first. */
  lines: number;
  style: TextStyle & { lineHeight: number };
  /** How far it is enlarged at most. */
  maxScale?: number;
}

/** Shows how a text begins, and the rest of it when asked: however long it is, its beginning stays on screen. */
export function LongText({
  children,
  lines,
  style,
  maxScale = Number.POSITIVE_INFINITY,
  ...rest
}: LongTextProps) {
  const [isWhole = false, setWhole] = useKeptChoice(children);
  const [height, setHeight] = useState(0);
  const limit = Math.ceil(lines * style.lineHeight * useFontScale(maxScale));
  /** What the button takes: a text that is longer by no more shows whole, and one that is folded moves nothing. */
  const saved = Math.ceil(type.small.lineHeight * useFontScale(Number.POSITIVE_INFINITY)) + space(2);
  const isLong = height > limit + saved + 1;
  const title = isWhole ? 'Show less' : 'Show more';
  return (
    <View style={styles.place}>
      <View style={!isWhole && { maxHeight: isLong ? limit : limit + saved, overflow: 'hidden' }}>
        <Text
          {...rest}
          maxFontSizeMultiplier={maxScale}
          onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
          style={style}
        >
          {verbatim(children)}
        </Text>
      </View>
      {isLong ? (
        <Press
          expanded={isWhole}
          hitSlop={hitSlopFor(type.small.lineHeight + space(2))}
          accessibilityLabel={title}
          onPress={() => setWhole(!isWhole)}
          style={styles.more}
        >
          <Text style={[type.small, { color: colors.accentStrong, fontWeight: weight.medium }]}>{title}</Text>
        </Press>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  // A long word is no reason to leave the card.
  place: { maxWidth: '100%' },
  more: { alignSelf: 'flex-start', paddingVertical: space(1) },
});
