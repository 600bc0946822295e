import { Press, type PressProps } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { height } from '#/design/theme';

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
