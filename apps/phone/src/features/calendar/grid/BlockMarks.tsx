/*
 * Lays small marks over an event's block: a video icon and a conflict dot at the top, and a dot
 * for its sync state at the bottom. They are positioned absolutely, so the block itself must keep
 * its words clear of them.
 */
import type { SyncState } from '@ruvo/protocol/time/calendar';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { colors } from '#/design/theme';

interface BlockMarksProps {
  conflict: boolean;
  hasVideo: boolean;
  /**
   * Nothing is drawn for 'synced'; 'error' has the danger colour, and every other state the
   * warning colour.
   */
  syncState: SyncState;
}

/** What is to be known of an event beside its words. */
export const BlockMarks = ({ conflict, hasVideo, syncState }: BlockMarksProps) => (
  <>
    {hasVideo ? (
      <Icon
        name="videocam-outline"
        size={12}
        color={colors.accentStrong}
        style={[styles.top, { end: conflict ? 14 : 4 }]}
      />
    ) : null}
    {conflict ? <View style={[styles.dot, styles.top, { backgroundColor: colors.danger }]} /> : null}
    {syncState === 'synced' ? null : (
      <View
        style={[
          styles.dot,
          styles.bottom,
          { backgroundColor: syncState === 'error' ? colors.danger : colors.warning },
        ]}
      />
    )}
  </>
);

/**
 * The conflict dot covers 4 to 10 from the end, which is why the icon moves to 14 beside it.
 */
const styles = StyleSheet.create({
  dot: { width: 6, height: 6, borderRadius: 3 },
  top: { position: 'absolute', top: 4, end: 4 },
  bottom: { position: 'absolute', bottom: 4, end: 4 },
});
