/*
 * Draws a thin bar and switches its colour every 500 ms while the screen has focus and motion is
 * not reduced.
 */
import { useEffect, useState } from 'react';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, weight } from '#/design/theme';

const BLINK_MS = 500;

/** Stands where the next words will come. */
export function Caret() {
  const [isShown, setIsShown] = useState(true);
  const blinks = useScreenFocused() && !REDUCED_MOTION;
  useEffect(() => {
    // Blinking may have stopped while the bar was dark, so it is lit again.
    if (!blinks) return setIsShown(true);
    const timer = setInterval(() => setIsShown((before) => !before), BLINK_MS);
    return () => clearInterval(timer);
  }, [blinks]);
  // The bar turns transparent instead of going away, so the text keeps its width.
  return (
    <Text
      aria-hidden
      // Nobody wants to copy it.
      style={{
        color: isShown ? colors.accent : 'transparent',
        fontWeight: weight.regular,
        userSelect: 'none',
      }}
    >
      {verbatim('\u200A|')}
    </Text>
  );
}
