import { Press, type PressProps } from './Press';
import { height } from './theme';
import { hitSlopFor } from './touch-area';

/** The round target at the start of a header. */
export const HeaderButton = (press: Omit<PressProps, 'style' | 'scale' | 'hitSlop'>) => (
  <Press
    {...press}
    scale={0.92}
    hitSlop={hitSlopFor(height.md)}
    style={{
      width: height.md,
      height: height.md,
      borderRadius: height.md / 2,
      alignItems: 'center',
      justifyContent: 'center',
    }}
  />
);
