import type { ImageResizeMode, StyleProp, ViewStyle } from 'react-native';

export interface ShotProps {
  /** A web, file or "data:" address. */
  uri: string;
  style?: StyleProp<ViewStyle>;
  resizeMode?: ImageResizeMode;
}
