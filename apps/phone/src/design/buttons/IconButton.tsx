/*
 * Renders a round button that holds a single icon or glyph. `size` sets the circle, the touch area
 * and, unless `iconSize` is given, the icon. While busy, a spinner of the icon's size takes its
 * place.
 */
import { Mark, type MarkProps } from '#/design/icons/Mark';
import { motionScale } from '#/design/motion/motion-scale';
import { Spinner } from '#/design/status/Spinner';
import type { Words } from '#/design/text/verbatim';
import { colors, height } from '#/design/theme';
import { Press } from './Press';
import { hitSlopFor } from './touch-area';

interface IconButtonProps extends MarkProps {
  /**
   * Nothing on the button shows this text; a screen reader gets it as the name.
   */
  label: Words;
  onPress?: () => void;
  size?: number;
  color?: string;
  bg?: string;
  iconSize?: number;
  /** The menu or sheet that it opens is open. */
  active?: boolean;
  disabled?: boolean;
  /** At work: it takes no press. */
  busy?: boolean;
  haptic?: boolean;
  hint?: Words;
  testID?: string;
}

/**
 * A button of 28 gets an icon of 16, one of 32 gets 18, and one of 36 gets 20.
 */
function defaultIconSize(size: number) {
  if (size <= 28) return 16;
  return size >= 36 ? 20 : 18;
}

export function IconButton({
  icon = 'ellipse-outline',
  glyph,
  label,
  size = height.md,
  color = colors.textDim,
  bg = 'transparent',
  iconSize = defaultIconSize(size),
  active,
  busy = false,
  disabled = false,
  hint,
  ...rest
}: IconButtonProps) {
  // A `bg` of the caller's own stays as it is while active.
  const background = active && bg === 'transparent' ? colors.hover : bg;
  return (
    <Press
      {...rest}
      expanded={active}
      busy={busy}
      disabled={disabled || busy}
      dim={!busy}
      scale={motionScale.pressScaleRound}
      hitSlop={hitSlopFor(size)}
      accessibilityLabel={label}
      accessibilityHint={hint}
      style={{
        width: size,
        height: size,
        borderRadius: size / 2,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: background,
      }}
    >
      {busy ? (
        <Spinner size={iconSize} color={color} />
      ) : (
        <Mark icon={icon} glyph={glyph} size={iconSize} color={active ? colors.text : color} />
      )}
    </Press>
  );
}
