/*
 * Draws one row that tells where a chat runs and whether a run is going on. What to show is
 * decided by badgeView; the component turns its result into up to two parts, the place with its
 * icon and name, and the run with a dot and, unless compact, words in a pill. To a screen reader
 * the row is one element, labelled with the sentence that badgeView made.
 */
import { Platform, StyleSheet, View } from 'react-native';
import Animated, { FadeOut } from 'react-native-reanimated';
import { Icon } from '#/design/icons/Icon';
import { fade } from '#/design/motion/entrances';
import { DURATION, motion } from '#/design/motion/motion';
import { Dot } from '#/design/status/Dot';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { type BadgeInput, badgeView } from './badge-view';

interface OriginBadgeProps extends BadgeInput {
  /** Of a run there is only a dot. */
  compact?: boolean;
}

/** Where a chat runs, and whether it does right now. */
export function OriginBadge({ compact = false, ...input }: OriginBadgeProps) {
  // Compact stays out of the input, so it changes the look alone: a waiting run that is drawn as a
  // bare dot is still spoken as "Needs approval".
  const view = badgeView(input);
  if (!view) return null;
  const { place, run, spoken } = view;
  return (
    <View
      accessible
      // A browser ignores the label of anything without a role.
      role={Platform.OS === 'web' ? 'img' : undefined}
      aria-label={spoken}
      style={styles.badge}
    >
      {place ? (
        <View style={styles.place}>
          <Icon name={place.icon} size={12} color={colors.textDim} />
          <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.name}>
            {verbatim(place.name)}
          </Text>
          {place.online === undefined ? null : <Dot size={6} tone={place.online ? 'on' : 'off'} />}
        </View>
      ) : null}
      {run ? (
        <Animated.View
          entering={fade(DURATION.base)}
          exiting={motion(FadeOut.duration(DURATION.fast))}
          style={[styles.run, !compact && styles.pill, !compact && run === 'waiting' && styles.waiting]}
        >
          <Dot size={6} tone={run === 'waiting' ? 'warn' : 'accent'} />
          {compact ? null : (
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={CHROME_MAX_SCALE}
              style={[styles.name, { color: run === 'waiting' ? colors.warnText : colors.text }]}
            >
              {run === 'waiting' ? 'Needs approval' : 'Running'}
            </Text>
          )}
        </Animated.View>
      ) : null}
    </View>
  );
}

/**
 * The order in which the run's styles are applied matters: waiting comes after pill, so its
 * background replaces the pill's. When room is short the place shrinks and its name is cut to one
 * line, while the run keeps its width.
 */
const styles = themed(() =>
  StyleSheet.create({
    badge: { flexDirection: 'row', alignItems: 'center', gap: space(2), flexShrink: 1 },
    place: { flexDirection: 'row', alignItems: 'center', gap: space(1), flexShrink: 1 },
    name: { ...type.caption, color: colors.textDim, flexShrink: 1 },
    run: { flexDirection: 'row', alignItems: 'center', gap: space(1) },
    pill: {
      paddingVertical: 2,
      paddingHorizontal: 7,
      borderRadius: radius.full,
      backgroundColor: colors.hover,
    },
    waiting: { backgroundColor: colors.warnSoft },
  }),
);
