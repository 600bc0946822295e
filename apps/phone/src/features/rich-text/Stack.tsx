import type { PropsWithChildren } from 'react';
import { Platform, type StyleProp, View, type ViewStyle } from 'react-native';

// When the last part of a column grows, browsers lay out all parts again. Blocks below each other stay as they are.
const BLOCKS: object | false = Platform.OS === 'web' && { display: 'block' };

/** Parts of a text, one below the other. There may be hundreds, with the last one still growing. */
export const Stack = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <View style={[style, BLOCKS]}>{children}</View>
);
