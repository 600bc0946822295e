import type { PropsWithChildren } from 'react';
import { Pressable, type StyleProp, type ViewStyle } from 'react-native';

interface HoldAreaProps extends PropsWithChildren {
  /** Left out where holding does nothing. */
  onHold?: () => void;
  delay?: number;
  style?: StyleProp<ViewStyle>;
}

/** Content that does something when a finger rests on it. A screen reader finds what is inside, and not the area itself. */
export const HoldArea = ({ onHold, delay, ...view }: HoldAreaProps) => (
  <Pressable {...view} accessible={false} delayLongPress={delay} onLongPress={onHold} />
);
