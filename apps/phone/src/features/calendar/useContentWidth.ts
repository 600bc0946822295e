import { useState } from 'react';
import { type LayoutChangeEvent, useWindowDimensions } from 'react-native';
import { contentMaxWidth } from '#/design/layout-widths';

/** How wide a view is that takes all the width there is, known before it is drawn. `onLayout` is the view's. */
export function useContentWidth() {
  const { width: windowWidth } = useWindowDimensions();
  const [measured, setMeasured] = useState<{ width: number; windowWidth: number } | null>(null);
  const isMeasured = measured?.windowWidth === windowWidth;
  const width = isMeasured ? measured.width : (contentMaxWidth(windowWidth) ?? windowWidth);
  return {
    width,
    onLayout({ nativeEvent: { layout } }: LayoutChangeEvent) {
      if (layout.width !== width) setMeasured({ width: layout.width, windowWidth });
    },
  };
}
