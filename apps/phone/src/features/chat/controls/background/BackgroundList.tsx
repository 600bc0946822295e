/*
 * Draws a chip with the number of running processes and, once it is pressed, a panel with a line
 * for each command. The processes come from the caller; only whether the panel is open is kept
 * here.
 */
import type { BackgroundProcess } from '@ruvo/client/chats/sessions-domain';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeOut } from 'react-native-reanimated';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import { fade } from '#/design/motion/entrances';
import { DURATION, motion } from '#/design/motion/motion';
import { Dot } from '#/design/status/Dot';
import { styles as kit } from '#/design/styles';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { trn } from '#/i18n/lookup';

/** How many run, and on request which commands they are. */
export function BackgroundList({ processes }: { processes: BackgroundProcess[] }) {
  // Stands before the early return, because hooks must run in the same order on every render. It
  // also outlives an empty list: a panel that was open is open again when the next process
  // appears.
  const [open, setOpen] = useState(false);
  // Takes the animated view away, which then fades out, while this component stays mounted.
  if (processes.length === 0) return null;
  // The count picks the form. Both read alike in English, but a translation may need them apart.
  const label = verbatim(
    trn(processes.length, 'one:{n} running in background|other:{n} running in background'),
  );
  // The panel has an entrance but no exit of its own, so it vanishes at once when it is closed.
  // Its rows are keyed by id, since two processes may run the same command.
  return (
    <Animated.View
      entering={fade(DURATION.base)}
      exiting={motion(FadeOut.duration(DURATION.fast))}
      style={styles.place}
    >
      <Press
        expanded={open}
        hitSlop={hitSlopFor(height.chip)}
        accessibilityLabel={label}
        accessibilityHint="Shows what is running in the background"
        onPress={() => setOpen(!open)}
        style={styles.chip}
      >
        <Dot tone="accent" size={6} />
        <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.label}>
          {label}
        </Text>
        <Icon name={open ? 'chevron-up' : 'chevron-down'} size={12} color={colors.textFaint} />
      </Press>
      {open ? (
        <Animated.View role="list" entering={fade(DURATION.base)} style={styles.panel}>
          {processes.map(({ id, command }) => (
            <View key={id} role="listitem">
              <Text selectable numberOfLines={1} style={type.mono}>
                {verbatim(command)}
              </Text>
            </View>
          ))}
        </Animated.View>
      ) : null}
    </Animated.View>
  );
}

/**
 * The label may shrink, so a long translation is cut off instead of pushing the chevron out. The
 * panel stretches to the full width, although its parent aligns children to the start.
 */
const styles = themed(() =>
  StyleSheet.create({
    place: { alignItems: 'flex-start', gap: space(2), paddingHorizontal: space(2) },
    chip: { ...kit.filterChip, gap: space(2) },
    label: { ...kit.chipText, color: colors.textDim, flexShrink: 1 },
    panel: {
      alignSelf: 'stretch',
      gap: space(2),
      padding: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.hover,
    },
  }),
);
