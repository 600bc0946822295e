import type { PropsWithChildren } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Card as Surface } from '#/design/surfaces/Card';
import type { Words } from '#/design/text/verbatim';
import { radius } from '#/design/theme';

interface CardProps extends PropsWithChildren {
  style?: StyleProp<ViewStyle>;
  testID?: string;
  onPress?: () => void;
  /** Spoken by a screen reader when the card can be pressed. */
  label?: Words;
}

/** A card that can be pressed as a whole. */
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
