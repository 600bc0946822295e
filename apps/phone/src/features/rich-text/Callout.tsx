/*
 * Draws a bordered box with an icon and a title above whatever children it is given. The kind
 * picks the icon and its colour and, when no title came along, the standard title as well. A title
 * of its own is inline markdown and goes through Line, while the standard one is plain text that
 * takes its direction from the Way context.
 */
import type { Inline } from '@ruvo/visuals/markdown/blocks';
import { CALLOUT_TITLES, type CalloutKind } from '@ruvo/visuals/markdown/callout';
import { type PropsWithChildren, use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { borderW, type Colors, colors, radius, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Line } from './Line';
import { textWay, Way } from './Way';

/**
 * The colour is a key and is looked up at each render, so the table holds no value of one theme.
 */
const KINDS: Record<CalloutKind, { icon: IconName; color: keyof Colors }> = {
  NOTE: { icon: 'information-circle-outline', color: 'accentStrong' },
  TIP: { icon: 'bulb-outline', color: 'successText' },
  IMPORTANT: { icon: 'alert-circle-outline', color: 'accentStrong' },
  WARNING: { icon: 'warning-outline', color: 'warnText' },
  CAUTION: { icon: 'flame-outline', color: 'dangerText' },
};

/**
 * At this scale the icon of 16 measures 27.2.
 */
const ICON_MAX_SCALE = 1.7;

interface CalloutProps extends PropsWithChildren {
  kind: CalloutKind;
  /**
   * An empty array still counts as a title; only a missing one brings the standard words.
   */
  title?: readonly Inline[];
}

export function Callout({ kind, title, children }: CalloutProps) {
  const way = use(Way);
  const scale = useFontScale(ICON_MAX_SCALE);
  const { icon, color } = KINDS[kind];
  return (
    <View style={styles.callout}>
      <View style={styles.head}>
        <Icon name={icon} size={16 * scale} color={String(colors[color])} />
        {title ? (
          <Line tokens={title} style={styles.title} />
        ) : (
          <Text style={[textWay(way), styles.title]}>{CALLOUT_TITLES[kind]}</Text>
        )}
      </View>
      {children}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    callout: {
      padding: space(3),
      borderRadius: radius.md,
      borderWidth: borderW,
      borderColor: colors.hairline,
      backgroundColor: colors.surface2,
    },
    head: { flexDirection: 'row', alignItems: 'center', gap: space(2), marginBottom: space(1) },
    title: { flex: 1, fontSize: size.label, lineHeight: 18, fontWeight: weight.semibold, color: colors.text },
  }),
);
