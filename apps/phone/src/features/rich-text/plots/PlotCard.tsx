/*
 * Frames a plot with a border and a head row of icon, title and buttons, above whatever children
 * it is given. It holds no state; the caller supplies the buttons and what they do.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { borderW, colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';

interface PlotCardProps extends PropsWithChildren {
  icon: IconName;
  title: Words;
  /**
   * Stands after the title, which takes the spare width and so pushes the buttons to the end of
   * the row.
   */
  buttons: ReactNode;
}

/** The frame of a chart or graph in an answer. */
export const PlotCard = ({ icon, title, buttons, children }: PlotCardProps) => (
  <View style={styles.card}>
    <View style={styles.head}>
      <Icon name={icon} size={16} color={colors.textDim} />
      <Text numberOfLines={1} maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.title}>
        {title}
      </Text>
      {buttons}
    </View>
    {children}
  </View>
);

/**
 * The card clips its content, so that square drawings don't stick out of the rounded corners. The
 * head has a least height, not a fixed one, so larger text can stretch it.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: {
      borderWidth: borderW,
      borderColor: colors.border,
      borderRadius: radius.md,
      backgroundColor: colors.surface,
      overflow: 'hidden',
    },
    head: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: 44,
      paddingStart: space(3),
      paddingEnd: space(1),
    },
    title: { ...type.ui, flex: 1, fontWeight: weight.semibold },
  }),
);
