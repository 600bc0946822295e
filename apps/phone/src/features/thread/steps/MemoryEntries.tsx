/*
 * Lists memory entries in a card, each with a dot centred on its first line. The rows keep no
 * state, so their index will do as the key, and two equal entries don't clash.
 */
import { StyleSheet, View } from 'react-native';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { FirstLine } from './FirstLine';

/** What the assistant found in its memory, or put there. */
export const MemoryEntries = ({ entries }: { entries: string[] }) => (
  <Card style={styles.card}>
    {entries.map((entry, index) => (
      <View key={index} style={styles.entry}>
        <FirstLine height={type.ui.lineHeight}>
          <View style={styles.dot} />
        </FirstLine>
        <Text style={styles.text}>{verbatim(entry)}</Text>
      </View>
    ))}
  </Card>
);

/**
 * The dot is centred by the line height of `type.ui`, so `text` has to stay with that type.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(2) },
    entry: { flexDirection: 'row', gap: space(3) },
    dot: { width: 4, height: 4, borderRadius: 2, backgroundColor: colors.textFaint },
    text: { ...type.ui, flex: 1, minWidth: 0 },
  }),
);
