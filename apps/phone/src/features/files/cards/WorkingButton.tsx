/*
 * Draws a round button with an icon alone, and swaps the icon for a spinner while work runs. The
 * button starts the work but doesn't follow it: whoever holds it passes busy in and has to take it
 * back when the work ends. While busy is true the button is disabled too, so that a second press
 * doesn't start the same work again.
 */
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon, type IconName } from '#/design/icons/Icon';
import { motionScale } from '#/design/motion/motion-scale';
import { Spinner } from '#/design/status/Spinner';
import type { Verbatim } from '#/design/text/verbatim';
import { colors, height } from '#/design/theme';

interface WorkingButtonProps {
  icon: IconName;
  label: Verbatim;
  /** A spinner stands in the icon's place. The button stays, and the keyboard on it. */
  busy: boolean;
  onPress: () => unknown;
  /**
   * Diameter of the circle. Up to 50 the icon is drawn at 20, above that at 26, so a button of 60
   * gets 26. The spinner stays at 18.
   */
  size?: number;
  color?: string;
  bg?: string;
}

/** A round button for what takes its time. */
export function WorkingButton(props: WorkingButtonProps) {
  const { icon, label, busy, onPress, size = height.md, color = colors.textDim, bg = 'transparent' } = props;
  return (
    <Press
      accessibilityLabel={label}
      busy={busy}
      disabled={busy}
      dim={false}
      scale={motionScale.pressScaleRound}
      hitSlop={hitSlopFor(size)}
      onPress={onPress}
      style={{
        width: size,
        height: size,
        borderRadius: size / 2,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: bg,
      }}
    >
      {busy ? (
        <Spinner size={18} color={color} />
      ) : (
        <Icon name={icon} size={size > 50 ? 26 : 20} color={color} />
      )}
    </Press>
  );
}
