/*
 * Draws a settled question as a check mark beside dimmed text, in a card. The words come from the
 * caller as children, and useMostLines sets how many lines they may take. The mark's box gets the
 * line height of the text's own type, so both must keep using the small type.
 */
import { StyleSheet, View } from 'react-native';
import { CheckMark } from '#/design/icons/CheckMark';
import { useHeir } from '#/design/motion/useHeir';
import { Card } from '#/design/surfaces/Card';
import { Text, type TextProps } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { FirstLine } from '#/features/thread/steps/FirstLine';

/** What became of a question, in a line or two. */
export const Answered = ({ children }: Pick<TextProps, 'children'>) => (
  <View {...useHeir()}>
    <Card style={styles.card}>
      <FirstLine height={type.small.lineHeight}>
        <CheckMark />
      </FirstLine>
      <Text numberOfLines={useMostLines(2)} style={styles.text}>
        {children}
      </Text>
    </Card>
  </View>
);

/**
 * The flex lets long text wrap beside the mark.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { flexDirection: 'row', gap: space(2), paddingVertical: space(3) },
    text: { ...type.small, flex: 1, color: colors.textDim, fontWeight: weight.medium },
  }),
);
