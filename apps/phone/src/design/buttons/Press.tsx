import type { PropsWithChildren, Ref } from 'react';
import type { Insets, Role, StyleProp, View, ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { DURATION, easeOut, REDUCED_MOTION, SPRING } from '#/design/motion/motion';
import { motionScale } from '#/design/motion/motion-scale';
import { fillEdge } from '#/design/styles';
import type { Words } from '#/design/text/verbatim';
import { tap } from './haptic';
import { splitLayout } from './split-layout';
import { Target } from './Target';
import type { TargetProps } from './target-props';

export interface PressProps extends PropsWithChildren {
  onPress?: () => void;
  onLongPress?: () => void;
  onPressOut?: () => void;
  style?: StyleProp<ViewStyle>;
  disabled?: boolean;
  /** What is missing before it can do anything: a press says so. */
  lack?: TargetProps['lack'];
  /** Whether it turns pale while disabled. */
  dim?: boolean;
  haptic?: boolean;
  /** The size of the content while the finger is down. */
  scale?: number;
  hitSlop?: number | Insets;
  role?: Role;
  accessibilityLabel?: Words;
  accessibilityHint?: Words;
  /** What else it shows, where its label says only what matters most. */
  value?: Words;
  /** What a phone's screen reader can do with it besides pressing. */
  actions?: TargetProps['actions'];
  selected?: boolean;
  busy?: boolean;
  expanded?: boolean;
  checked?: boolean;
  testID?: string;
  ref?: Ref<View>;
}

function edgeOf(selected: boolean | undefined, fill: unknown) {
  if (selected) return fillEdge(3);
  return fill === undefined || fill === 'transparent' ? undefined : fillEdge();
}

/** A press target with feedback: its content shrinks under the finger and springs back, and the phone ticks. */
export function Press({
  onPress,
  onPressOut,
  style,
  disabled = false,
  dim = true,
  haptic = true,
  scale = motionScale.pressScale,
  accessibilityLabel,
  accessibilityHint,
  children,
  ...rest
}: PressProps) {
  const scaled = useSharedValue(1);
  const shrink = useAnimatedStyle(() => ({ transform: [{ scale: scaled.value }] }));
  const [outer, inner] = splitLayout(style);

  return (
    <Target
      {...rest}
      disabled={disabled}
      label={accessibilityLabel}
      hint={accessibilityHint}
      // The radius gives a browser's focus ring the shape of the content.
      style={[outer, { borderRadius: inner.borderRadius }]}
      onPressIn={() => {
        if (!REDUCED_MOTION) scaled.value = withTiming(scale, { duration: DURATION.fast, easing: easeOut });
      }}
      onPressOut={() => {
        if (!REDUCED_MOTION) scaled.value = withSpring(1, SPRING.press);
        onPressOut?.();
      }}
      onPress={() => {
        if (haptic && !rest.lack) tap();
        onPress?.();
      }}
      onActivate={onPress}
    >
      <Animated.View
        style={[
          inner,
          edgeOf(rest.selected ?? rest.checked, inner.backgroundColor),
          (disabled || rest.lack) && dim && { opacity: 0.45 },
          shrink,
        ]}
      >
        {children}
      </Animated.View>
    </Target>
  );
}
