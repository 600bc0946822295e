import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** The width of what takes `onLayout`, in whole points; 0 until it is known. */
export function usePlotWidth() {
  const [width, setWidth] = useState(0);
  const onLayout = ({ nativeEvent }: LayoutChangeEvent) => setWidth(Math.round(nativeEvent.layout.width));
  return { width, onLayout };
}
