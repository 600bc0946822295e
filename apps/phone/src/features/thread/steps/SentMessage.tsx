/*
 * Draws a sent message as a card, with a small line for the recipient above the text in a bubble.
 * An empty recipient drops that line, so no bare "To" stands there. The text can be selected for
 * copying.
 */
import { StyleSheet, View } from 'react-native';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { trf } from '#/i18n/lookup';

/** A message that the assistant wrote to somebody. */
export const SentMessage = ({ to, text }: { to: string; text: string }) => (
  <Card style={styles.card}>
    {to ? <Text style={type.small}>{verbatim(trf('To {name}', { name: to }))}</Text> : null}
    <View style={styles.bubble}>
      <Text selectable style={type.ui}>
        {verbatim(text)}
      </Text>
    </View>
  </Card>
);

/**
 * The bubble is as wide as its text and grows to the card's width at most.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(2) },
    bubble: {
      alignSelf: 'flex-start',
      maxWidth: '100%',
      paddingVertical: space(2),
      paddingHorizontal: space(3),
      borderRadius: radius.field,
      borderBottomStartRadius: 4,
      backgroundColor: colors.hover,
    },
  }),
);
