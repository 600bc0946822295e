/*
 * Stands in for a workspace while it loads, with grey shapes for its head, a full-width bar and
 * rows below. The container is one accessible element with the role of a progress bar, so a screen
 * reader meets a single "Loading" instead of the separate shapes.
 */
import { StyleSheet, View } from 'react-native';
import { Skeleton } from '#/design/status/Skeleton';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { textOf } from '#/design/text/verbatim';
import { height, radius, space } from '#/design/theme';

export const LoadingWorkspace = () => (
  <View accessible role="progressbar" aria-label={textOf('Loading')} style={styles.page}>
    <View style={styles.head}>
      <Skeleton width={44} height={44} />
      <View style={styles.texts}>
        <Skeleton width="60%" />
        <Skeleton width="30%" height={12} />
      </View>
    </View>
    <Skeleton height={height.lg} radius={radius.full} />
    <SkeletonRows />
  </View>
);

const styles = StyleSheet.create({
  page: { gap: space(5), paddingTop: space(3), paddingHorizontal: space(4) },
  head: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
  texts: { flex: 1, gap: space(2) },
});
