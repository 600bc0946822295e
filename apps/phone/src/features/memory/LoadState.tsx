/*
 * Fills the place of a record until it is loaded: skeleton rows while it waits, a waking card
 * above them once that takes long, or an error with a retry instead of both. It holds no state of
 * its own and only picks what to draw from its props.
 */
import { StyleSheet, View } from 'react-native';
import { IconTile } from '#/design/icons/IconTile';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { CardTitle } from '#/design/surfaces/CardTitle';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { colors, space, type } from '#/design/theme';

interface LoadStateProps {
  loaded: boolean;
  error: string | null;
  /**
   * Counts only while there is no error.
   */
  slow: boolean;
  onRetry: () => void;
}

/** Stands in place of a record that has not arrived. */
export function LoadState({ loaded, error, slow, onRetry }: LoadStateProps) {
  // Loaded comes before all else: an error or a slow reload draws nothing here once there is a
  // record.
  if (loaded) return null;
  return (
    <View style={styles.waiting}>
      <Live>
        {error ? <NotLoaded icon="cloud-offline-outline" title={error} onRetry={onRetry} /> : null}
        {slow && !error ? <Waking /> : null}
      </Live>
      {error ? null : <SkeletonRows n={5} />}
    </View>
  );
}

const Waking = () => (
  <Card style={styles.waking}>
    <IconTile icon="moon-outline" color={colors.accentStrong} />
    <View style={styles.texts}>
      <CardTitle>Waking Ruvo…</CardTitle>
      <Text style={type.small}>Ruvo was resting to save energy. This can take up to 45 seconds.</Text>
    </View>
  </Card>
);

const styles = StyleSheet.create({
  waiting: { gap: space(4), marginTop: space(6) },
  waking: { flexDirection: 'row', gap: space(3) },
  texts: { flex: 1, gap: space(1) },
});
