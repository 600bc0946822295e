import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { colors, depth, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';

interface FileSurfaceProps extends PropsWithChildren {
  /** A control of its own at the end, beside what is pressed to open the file. */
  end?: ReactNode;
}

/** How wide files and pictures in a text may become. */
export const FILE_MAX_WIDTH = 440;

export const FileSurface = ({ end, children }: FileSurfaceProps) => (
  <View style={styles.card}>
    {children}
    {end ? <View style={styles.end}>{end}</View> : null}
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      width: '100%',
      maxWidth: FILE_MAX_WIDTH,
      minHeight: 68,
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
      ...depth.e1,
    },
    end: { marginEnd: space(3) },
  }),
);
