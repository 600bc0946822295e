import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import Svg from 'react-native-svg';
import { MORVANE_MARK_SIZE } from './morvane';

interface MorvaneDrawingProps extends PropsWithChildren {
  /** The height on the screen. */
  size: number;
  /** Of the box that is drawn in, in its own units. */
  width: number;
}

/**
 * The canvas of the symbol and the wordmark. It is one point larger on every side than their box, which may end between two
 * pixels: the last letter would be cut off there.
 */
export function MorvaneDrawing({ size, width, children }: MorvaneDrawingProps) {
  const point = MORVANE_MARK_SIZE / size;
  return (
    <View style={{ margin: -1 }}>
      <Svg
        width={width / point + 2}
        height={size + 2}
        viewBox={`${-point} ${-point} ${width + 2 * point} ${MORVANE_MARK_SIZE + 2 * point}`}
        aria-hidden
      >
        {children}
      </Svg>
    </View>
  );
}
