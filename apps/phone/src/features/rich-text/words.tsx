// Draws the pieces of a line.

import type { Inline } from '@ruvo/visuals/markdown/blocks';
import { keepCodeTogether } from '@ruvo/visuals/markdown/keep-code-together';
import type { ReactNode } from 'react';
import { StyleSheet, type TextStyle } from 'react-native';
import { Text } from '#/design/text/Text';
import { type Verbatim, verbatim } from '#/design/text/verbatim';
import { colors, font, radius, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { LinkWords } from './LinkWords';
import { MathText } from './MathText';

/** `style` is that of the text around them, which formulas follow. */
export const words = (tokens: readonly Inline[], style: TextStyle): (ReactNode | Verbatim)[] =>
  tokens.map((token, index) => word(token, style, index));

function word(token: Inline, style: TextStyle, key: number): ReactNode | Verbatim {
  switch (token.type) {
    case 'text':
      return verbatim(token.text);
    case 'br':
      return verbatim('\n');
    case 'strong':
    case 'em':
    case 'del':
      return (
        <Text key={key} style={styles[token.type]}>
          {words(token.tokens, { ...style, ...styles[token.type] })}
        </Text>
      );
    case 'codespan':
      return (
        <Text key={key} style={styles.code}>
          <Text style={styles.blank}>{verbatim('\u00A0')}</Text>
          {verbatim(keepCodeTogether(token.text))}
          <Text style={styles.blank}>{verbatim('\u00A0')}</Text>
        </Text>
      );
    case 'link':
      return (
        <LinkWords key={key} href={token.href} label={token.text}>
          {words(token.tokens, { ...style, color: colors.accent })}
        </LinkWords>
      );
    case 'image':
      return (
        <Text key={key} style={styles.image}>
          {token.text ? verbatim(token.text) : 'image'}
        </Text>
      );
    case 'math':
      return <MathText key={key} tex={token.tex} fontSize={style.fontSize} color={style.color} />;
    case 'footnote':
      return (
        <Text key={key} style={styles.footnote}>
          {verbatim(` ${token.number}`)}
        </Text>
      );
  }
}

const styles = themed(() =>
  StyleSheet.create({
    strong: { fontWeight: weight.semibold, color: colors.text },
    em: { fontStyle: 'italic' },
    del: { textDecorationLine: 'line-through', color: colors.textDim },
    code: {
      fontFamily: font.mono,
      fontSize: size.ui,
      borderRadius: radius.xs,
      backgroundColor: colors.surface3,
    },
    // Without a name it would be that of the code.
    blank: { fontFamily: 'System' },
    image: { color: colors.accent, textDecorationLine: 'underline' },
    footnote: {
      fontSize: size.caption,
      lineHeight: 14,
      fontWeight: weight.semibold,
      color: colors.accentStrong,
    },
  }),
);
