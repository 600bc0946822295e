/*
 * Draws one tab of the remote browser as a chip with two separate buttons. `tabStatus` turns the
 * tab and the streaming flag into one status, which picks the sign in front of the title and is
 * also read out with it. The chip holds no state: picking and dismissing go to the callbacks, and
 * whoever draws it says whether it is selected.
 */
import { type KnownTab, tabStatus } from '@ruvo/client/remote-browser/tabs';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { tap } from '#/design/buttons/haptic';
import { IconButton } from '#/design/buttons/IconButton';
import { Target } from '#/design/buttons/Target';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import { Dot } from '#/design/status/Dot';
import { Spinner } from '#/design/status/Spinner';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { tr, trf } from '#/i18n/lookup';
import { hostOf } from './host-of';

interface TabChipProps {
  /** By which the list of tabs names it in a browser. */
  id: string;
  tab: KnownTab;
  selected: boolean;
  streaming: boolean;
  /**
   * `memo` compares props by identity, so new functions for these two on each render would draw
   * the chip again each time.
   */
  onPick: (id: string) => void;
  onDismiss: (tab: KnownTab) => void;
}

/** A tab of the assistant's browser: its main part brings it to the front, the cross takes it away. */
export const TabChip = memo(({ id, tab, selected, streaming, onPick, onDismiss }: TabChipProps) => {
  const status = tabStatus(tab, streaming);
  const label = tab.title || hostOf(tab.url) || tr('New tab');
  const color = selected ? colors.text : colors.textDim;
  // The browser knows the tab by `tab.id`; the `id` prop only names the element.
  const pick = () => onPick(tab.id);
  return (
    <View style={[styles.chip, selected && styles.selected]}>
      <Target
        role="tab"
        id={id}
        selected={selected}
        label={verbatim(`${label}, ${tr(status)}`)}
        hitSlop={{ top: hitSlopFor(height.chip), bottom: hitSlopFor(height.chip) }}
        onPress={() => {
          // Only a press is felt. `onActivate` picks the tab without it.
          tap();
          pick();
        }}
        onActivate={pick}
        style={styles.main}
      >
        {status === 'working' ? (
          <Spinner size={12} color={color} />
        ) : status === 'waiting' ? (
          <Dot tone="warn" size={8} />
        ) : (
          <Icon
            name="globe-outline"
            size={14}
            color={color}
            style={status === 'closed' && { opacity: 0.5 }}
          />
        )}
        <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={[styles.label, { color }]}>
          {verbatim(label)}
        </Text>
      </Target>
      <IconButton
        icon="close"
        label={verbatim(trf('Close {label}', { label }))}
        size={height.sm}
        iconSize={14}
        onPress={() => onDismiss(tab)}
      />
    </View>
  );
});

/**
 * The title may shrink and is held to one line, so a long one gives way within the 180 points and
 * leaves room for the cross.
 */
const styles = themed(() =>
  StyleSheet.create({
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      minHeight: height.chip,
      maxWidth: 180,
      paddingEnd: 2,
      borderRadius: radius.full,
    },
    selected: { backgroundColor: colors.hover },
    main: {
      flexDirection: 'row',
      flexShrink: 1,
      alignItems: 'center',
      gap: 6,
      minHeight: height.chip,
      paddingStart: space(3),
      borderRadius: radius.full,
    },
    label: { flexShrink: 1, fontSize: size.label, fontWeight: weight.medium },
  }),
);
