import type { RefObject } from 'react';
import type { View } from 'react-native';

/** Something that lies over the screens. */
export interface Overlay {
  layer: RefObject<View | null>;
  /** Any of it is on screen. */
  shown: boolean;
  open: boolean;
  close: () => void;
}
