/*
 * Draws a formula in the middle of a block of its own that scrolls sideways. The typesetter first
 * tries the whole, and `MathText` then draws either that or the single lines.
 */
import { StyleSheet } from 'react-native';
import { size, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { MathText } from './MathText';
import { SidewaysScroll } from './SidewaysScroll';
import { useTypesetter } from './typesetter';

/** A formula of its own. Where it fails as a whole, each of its lines is tried. */
export function MathBlock({ tex }: { tex: string }) {
  const typeset = useTypesetter();
  // Without a typesetter the formula counts as whole, so it is not split before it could be tried.
  const isWhole = !typeset || typeset(tex, { display: true, fontSize: size.h3 });
  // Splits at each `\\`, with a spacing such as `[4pt]` after it, and at line breaks: `a=1\\[4pt]
  // b=2` gives "a=1" and "b=2". Empty lines are dropped below.
  const lines = isWhole ? [tex] : tex.split(/\\\\(?:\[[^\]]*\])?\s*|\n/).map((line) => line.trim());
  return (
    <SidewaysScroll contentStyle={styles.content}>
      {lines.filter(Boolean).map((line, index) => (
        <MathText key={index} tex={line} fontSize={size.h3} display={Boolean(isWhole)} />
      ))}
    </SidewaysScroll>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    content: {
      flexGrow: 1,
      flexDirection: 'column',
      alignItems: 'center',
      justifyContent: 'center',
      gap: space(2),
      paddingVertical: space(2),
    },
  }),
);
