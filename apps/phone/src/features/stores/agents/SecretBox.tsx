import { StyleSheet, View } from 'react-native';
import { breakable } from '#/design/text/breakable';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface SecretBoxProps {
  /** With its secret masked unless it is revealed. */
  text: string;
  isRevealed: boolean;
  /** Of a masked text. */
  numberOfLines?: number;
  /** In place of a masked text. */
  spoken?: string;
}

/** A text to be copied exactly. It runs from left to right in every language. */
export const SecretBox = ({ text, isRevealed, numberOfLines, spoken }: SecretBoxProps) => (
  <View style={styles.box}>
    <Text
      selectable={isRevealed}
      numberOfLines={isRevealed ? undefined : numberOfLines}
      aria-label={!isRevealed && spoken ? textOf(spoken) : undefined}
      style={styles.text}
    >
      {verbatim(isRevealed ? text : breakable(text))}
    </Text>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    box: {
      paddingVertical: space(2.5),
      paddingHorizontal: space(3),
      borderRadius: radius.field,
      backgroundColor: colors.hover,
    },
    text: { ...type.mono, color: colors.text, textAlign: 'left', writingDirection: 'ltr' },
  }),
);
