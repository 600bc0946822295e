import { useState } from 'react';
import { StyleSheet, type TextStyle, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';

interface LongTextProps {
  children: string;
  /** How many lines show at first. */
  lines: number;
  style: TextStyle & { lineHeight: number };
  selectable?: boolean;
}

/** The texts that somebody opened: a list may take one away and bring it back. */
const opened = new Set<string>();

/** Shows how a text begins, and the rest of it when asked: however long it is, its beginning stays on screen. */
export function LongText({ children, lines, style, selectable }: LongTextProps) {
  const [isWhole, setWhole] = useState(() => opened.has(children));
  const [height, setHeight] = useState(0);
  const limit = Math.ceil(lines * style.lineHeight * useFontScale(Number.POSITIVE_INFINITY));
  const title = isWhole ? 'Show less' : 'Show more';
  const turn = () => {
    if (isWhole) opened.delete(children);
    else opened.add(children);
    setWhole(!isWhole);
  };
  return (
    <View>
      <View style={!isWhole && { maxHeight: limit, overflow: 'hidden' }}>
        <Text
          selectable={selectable}
          onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
          style={style}
        >
          {verbatim(children)}
        </Text>
      </View>
      {height > limit + 1 ? (
        <Press
          expanded={isWhole}
          hitSlop={hitSlopFor(type.small.lineHeight + space(2))}
          accessibilityLabel={title}
          onPress={turn}
          style={styles.more}
        >
          <Text style={[type.small, { color: colors.accentStrong, fontWeight: weight.medium }]}>{title}</Text>
        </Press>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  more: { alignSelf: 'flex-start', paddingVertical: space(1) },
});
