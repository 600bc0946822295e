import type { PropsWithChildren } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Card as Surface } from '#/design/Card';
import { Press } from '#/design/Press';
import { radius } from '#/design/theme';
import type { Words } from '#/design/verbatim';

interface CardProps extends PropsWithChildren {
  style?: StyleProp<ViewStyle>;
  testID?: string;
  onPress?: () => void;
  /** What a screen reader calls it where it can be pressed. */
  label?: Words;
}

/** The kit's card, which here can be pressed as a whole. */
export function Card({ children, style, testID, onPress, label }: CardProps) {
  if (!onPress) {
    return (
      <Surface style={style} testID={testID}>
        {children}
      </Surface>
    );
  }
  return (
    <Press
      scale={0.99}
      onPress={onPress}
      accessibilityLabel={label}
      testID={testID}
      style={{ borderRadius: radius.lg }}
    >
      <Surface style={style}>{children}</Surface>
    </Press>
  );
}
