/*
 * Draws two SVG circles of the same geometry, a full track and an arc over it, with the children
 * centred on top.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { colors } from '#/design/theme';

interface RingProps extends PropsWithChildren {
  /** From 0 to 1, clockwise from the top. */
  share: number;
  size?: number;
  stroke?: number;
  color?: string;
}

/** A circle that fills up around its children. They say what it shows. */
export function Ring({ share, size = 148, stroke = 8, color = colors.success, children }: RingProps) {
  // Half the stroke lies outside the radius. By default (148 - 8) / 2 = 70, and 70 + 4 just
  // reaches the edge at 74.
  const radius = (size - stroke) / 2;
  // The gap is a full turn long, so no second dash appears: a quarter of about 440 draws 110.
  const around = 2 * Math.PI * radius;
  const circle = { cx: size / 2, cy: size / 2, r: radius, strokeWidth: stroke, fill: 'none' };
  // At 0 the arc is left out, because its round caps would still show as a dot.
  const filled = Math.min(1, Math.max(0, share));
  return (
    <View style={{ width: size, height: size }}>
      <Svg width={size} height={size} aria-hidden>
        <Circle {...circle} stroke={colors.hover} />
        {filled > 0 ? (
          <Circle
            {...circle}
            stroke={color}
            strokeLinecap="round"
            strokeDasharray={`${around * filled} ${around}`}
            transform={`rotate(-90 ${size / 2} ${size / 2})`}
          />
        ) : null}
      </Svg>
      <View style={styles.middle}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
