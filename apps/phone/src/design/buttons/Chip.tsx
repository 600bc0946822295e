/*
 * Renders a pill from optional parts: a mark, a label and a caret. `lookOf` turns the state into
 * one pair of colours, which the parts share, and `Press` handles touch and what a screen reader
 * hears. The chip keeps no state of its own: `on`, `open` and `busy` come from its parent.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { Spinner } from '#/design/status/Spinner';
import { styles } from '#/design/styles';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, height } from '#/design/theme';
import { Press } from './Press';
import { hitSlopFor } from './touch-area';

interface ChipLook {
  tone?: 'warn';
  on?: boolean;
  /** Its menu is open. */
  open?: boolean;
}

interface ChipProps extends ChipLook {
  label?: Words;
  icon?: IconName;
  leading?: ReactNode;
  /**
   * Besides drawing the arrow, this makes the chip report whether its menu is open; without it,
   * `open` affects the colours alone.
   */
  caret?: boolean;
  /**
   * Swaps the mark for a spinner. It is `disabled` that stops presses.
   */
  busy?: boolean;
  /**
   * Limits the label and not the pill: mark, caret and padding come on top.
   */
  maxWidth?: number;
  /** How high it is. */
  size?: number;
  /**
   * Falls back to `label`, so a chip with just an icon needs its own.
   */
  accessibilityLabel?: Words;
  accessibilityHint?: Words;
  textTestID?: string;
  onPress?: () => void;
  disabled?: boolean;
  testID?: string;
}

/**
 * The first match wins. A chip that is on keeps the accent colours while its menu is open, and a
 * warning keeps its own in either state.
 */
function lookOf({ tone, on, open }: ChipLook): [foreground: string, background: string] {
  if (tone === 'warn') return [colors.warnText, colors.warnSoft];
  if (on) return [colors.accentStrong, colors.accentSoft];
  if (open) return [colors.text, colors.hover];
  return [colors.textDim, 'transparent'];
}

/** A compact pill that turns something on and off, or opens a small menu. */
export function Chip({
  label,
  icon,
  leading = null,
  tone,
  on,
  open = false,
  caret = false,
  busy,
  maxWidth,
  size = height.chip,
  accessibilityLabel = label,
  textTestID,
  ...rest
}: ChipProps) {
  const [foreground, background] = lookOf({ tone, on, open });
  // The small spinner stands in a box of 16, the size of the icon, so the label does not shift
  // when one replaces the other. It also takes the place of `leading`.
  const mark = busy ? (
    <View style={{ width: 16, height: 16, alignItems: 'center', justifyContent: 'center' }}>
      <Spinner size={12} color={foreground} />
    </View>
  ) : (
    (leading ?? (icon && <Icon name={icon} size={16} color={foreground} />))
  );
  return (
    <Press
      {...rest}
      selected={on}
      expanded={caret ? open : undefined}
      busy={busy}
      hitSlop={hitSlopFor(size)}
      accessibilityLabel={accessibilityLabel}
      style={[
        styles.chip,
        { height: size, backgroundColor: background },
        on && { borderColor: foreground },
        !label && { paddingHorizontal: 7 },
      ]}
    >
      {mark}
      {label ? (
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          testID={textTestID}
          style={[styles.chipText, { color: foreground, flexShrink: 1, maxWidth }]}
        >
          {label}
        </Text>
      ) : null}
      {caret ? (
        <Icon name="chevron-down" size={12} color={foreground} style={{ opacity: 0.6, marginStart: -1 }} />
      ) : null}
    </Press>
  );
}
