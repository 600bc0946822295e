import { latexRuns, latexToUnicode } from '@ruvo/visuals/math/latex-to-unicode';
import type { FormulaSvg } from '@ruvo/visuals/math/tex-to-svg';
import { memo } from 'react';
import { type ColorValue, Platform, StyleSheet, View } from 'react-native';
import { SvgXml } from 'react-native-svg';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, font, size } from '#/design/theme';
import { useTypesetter } from './typesetter';

interface MathTextProps {
  tex: string;
  /** As that of the text around it. */
  fontSize?: number;
  color?: ColorValue;
  /** On a line of its own. */
  display?: boolean;
}

/** A formula: drawn, or written in plain characters where that can't be done. */
export const MathText = memo(
  ({ tex, fontSize = size.input, color = colors.text, display = false }: MathTextProps) => {
    const typeset = useTypesetter();
    const scale = useFontScale(Number.POSITIVE_INFINITY);
    const formula = typeset?.(tex, { display, fontSize: fontSize * scale, color: String(color) });
    if (!formula) return <PlainFormula tex={tex} fontSize={fontSize} color={color} />;

    const { xml, width, height, descent } = formula;
    const picture = { width, height, role: 'img', 'aria-label': tex };
    const inside = Platform.OS === 'web' && insideOf(fontSize * scale);
    if (display) {
      return (
        <View>
          <SvgXml xml={xml} override={{ ...picture, style: [styles.display, inside] }} />
          <Copied tex={tex} />
        </View>
      );
    }
    return (
      <View style={Platform.OS === 'web' ? onLine(formula) : { width, height: height - descent }}>
        <SvgXml xml={xml} override={{ ...picture, style: [styles.inline, inside] }} />
        <Copied tex={tex} />
      </View>
    );
  },
);

/** Browsers lower a box by its own measure. On phones it ends on the line, and the formula hangs out below. */
const onLine = ({ width, height, descent }: FormulaSvg): object => ({
  width,
  height,
  verticalAlign: -descent,
});

/** Letters may lean out of their box a little. Nothing else of a formula covers what stands around it. */
const insideOf = (fontSize: number): object => ({ clipPath: `inset(${-fontSize / 5}px)` });

/** What a browser copies of a formula with the text around it: a picture would leave a gap there. */
const Copied = ({ tex }: Pick<MathTextProps, 'tex'>) =>
  Platform.OS === 'web' ? (
    <Text aria-hidden style={styles.copied}>
      {verbatim(latexToUnicode(tex))}
    </Text>
  ) : null;

const PlainFormula = ({ tex, fontSize, color }: MathTextProps) => (
  <Text aria-label={verbatim(tex)} style={[styles.plain, { fontSize, color }]}>
    {latexRuns(tex).map(({ text, script }, index) =>
      script ? (
        <Text key={index} style={styles.script}>
          {verbatim(text)}
        </Text>
      ) : (
        verbatim(text)
      ),
    )}
  </Text>
);

const styles = StyleSheet.create({
  // It may have to go over several lines.
  plain: { fontFamily: font.math, fontStyle: 'italic', ...({ whiteSpace: 'pre-wrap' } as object) },
  script: { fontSize: size.caption, lineHeight: 14 },
  display: { marginVertical: 2, overflow: 'visible' },
  copied: {
    position: 'absolute',
    inset: 0,
    overflow: 'hidden',
    opacity: 0,
    pointerEvents: 'none',
    ...({ whiteSpace: 'pre' } as object),
  },
  // iPhones hang pictures on the end of the line's leading, some 2 points below where the letters stand.
  inline: { position: 'absolute', top: Platform.OS === 'ios' ? -2 : 0, left: 0, overflow: 'visible' },
});
