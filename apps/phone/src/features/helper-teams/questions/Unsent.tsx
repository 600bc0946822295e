/*
 * Shows words that never reached the helper, with ways to select, copy or dismiss them. It keeps
 * no state: the card goes away only when the caller stops drawing it after onDismiss. The button
 * copies the same plain text that is shown, without the title.
 */
import { StyleSheet, View } from 'react-native';
import { CopyBtn } from '#/design/buttons/CopyBtn';
import { IconButton } from '#/design/buttons/IconButton';
import { Glyph } from '#/design/icons/Glyph';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { FirstLine } from '#/features/thread/steps/FirstLine';

/** An answer for which it is too late. Its writer may need the words elsewhere. */
export const Unsent = ({ text, onDismiss }: { text: string; onDismiss: () => void }) => (
  <Card style={styles.card}>
    <FirstLine height={type.small.lineHeight}>
      <Glyph name="x" size={16} color={colors.dangerText} />
    </FirstLine>
    <View style={styles.texts}>
      <Text style={styles.title}>Not sent</Text>
      <Text selectable style={type.body}>
        {verbatim(text)}
      </Text>
    </View>
    <CopyBtn text={text} />
    <IconButton glyph="x" size={height.sm} iconSize={16} label="Dismiss" onPress={onDismiss} />
  </Card>
);

/**
 * The flex gives the words the room left between the mark and the two buttons, so a long answer
 * wraps instead of pushing them out.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { flexDirection: 'row', gap: space(2), paddingVertical: space(3) },
    texts: { flex: 1 },
    title: { ...type.small, color: colors.dangerText, fontWeight: weight.medium },
  }),
);
