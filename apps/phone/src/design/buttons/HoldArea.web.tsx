import type { PropsWithChildren } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

interface HoldAreaProps extends PropsWithChildren {
  onHold?: () => void;
  delay?: number;
  style?: StyleProp<ViewStyle>;
}

/** In a browser, who holds a text down selects it. */
export const HoldArea = ({ onHold: _, delay: __, ...view }: HoldAreaProps) => <View {...view} />;
