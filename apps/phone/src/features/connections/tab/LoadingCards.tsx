import { StyleSheet, View } from 'react-native';
import { Skeleton } from '#/design/status/Skeleton';
import { textOf } from '#/design/text/verbatim';
import { colors, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';

/**
 * The number is fixed and the rows never change order, which is why their index will do as a key.
 */
const CARDS = 6;

export const LoadingCards = () => (
  <View accessible role="progressbar" aria-label={textOf('Loading connections')} style={styles.list}>
    {Array.from({ length: CARDS }, (_, index) => (
      <View key={index} style={styles.card}>
        <Skeleton width={32} height={32} />
        <View style={styles.texts}>
          <Skeleton width="45%" height={12} />
          <Skeleton width="70%" height={10} />
        </View>
        <Skeleton width={72} height={32} radius={radius.full} />
      </View>
    ))}
  </View>
);

/**
 * The row layout, padding and corner radius match those of ServiceCard, so little jumps when the
 * real cards replace these.
 */
const styles = themed(() =>
  StyleSheet.create({
    list: { gap: space(2) },
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: 76,
      padding: space(3),
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
    },
    texts: { flex: 1, gap: 6 },
  }),
);
