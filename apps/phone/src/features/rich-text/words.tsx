// Draws the pieces of a line.

import type { Inline } from '@ruvo/visuals/markdown/blocks';
import type { ReactNode } from 'react';
import { Platform, StyleSheet, type TextStyle } from 'react-native';
import { Text } from '#/design/text/Text';
import { type Verbatim, verbatim } from '#/design/text/verbatim';
import { colors, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { InlineCode } from './InlineCode';
import { LinkWords } from './LinkWords';
import { MathText } from './MathText';

/** `style` is that of the text around them, which formulas follow. */
export const words = (tokens: readonly Inline[], style: TextStyle): (ReactNode | Verbatim)[] =>
  tokens.map((token, index) => {
    // The formula before this text has already drawn its leading signs, so they are cut off here.
    // After a formula, ". Then" leaves " Then". Both places must use `endOf`, or signs would be
    // doubled or lost. Off the web it gives an empty string, and nothing is cut.
    if (token.type === 'text' && tokens[index - 1]?.type === 'math') {
      return verbatim(token.text.slice(endOf(token).length));
    }
    const drawn = word(token, style, index);
    // Looks only within this list: a formula that comes last in bold words doesn't take a sign
    // from the text after them.
    const end = token.type === 'math' ? endOf(tokens[index + 1]) : '';
    return end ? (
      <Text key={index} style={styles.together}>
        {[drawn, verbatim(end)]}
      </Text>
    ) : (
      drawn
    );
  });

/** The signs that end a formula, such as a full stop. Browsers would begin a line with them. */
const endOf = (next: Inline | undefined): string =>
  (Platform.OS === 'web' && next?.type === 'text' && /^[^\s\p{L}\p{N}]+/u.exec(next.text)?.[0]) || '';

/**
 * Calls `words` again for tokens that hold others, so they can nest.
 */
function word(token: Inline, style: TextStyle, key: number): ReactNode | Verbatim {
  switch (token.type) {
    case 'text':
      return verbatim(token.text);
    case 'br':
      return verbatim('\n');
    case 'strong':
    case 'em':
    case 'del':
      // The style is handed down as well as set on the `Text`, because `MathText` gets its size
      // and colour as plain props.
      return (
        <Text key={key} style={styles[token.type]}>
          {words(token.tokens, { ...style, ...styles[token.type] })}
        </Text>
      );
    case 'codespan':
      return <InlineCode key={key} code={token.text} />;
    case 'link':
      return (
        <LinkWords key={key} href={token.href} label={token.text}>
          {words(token.tokens, { ...style, color: colors.accent })}
        </LinkWords>
      );
    case 'image':
      // Shows the image's text in place of a picture, or the word "image" if that text is empty.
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

/**
 * `together` is cast since `whiteSpace` is no part of React Native's text styles. It is used only
 * where `endOf` finds something, which is on the web.
 */
const styles = themed(() =>
  StyleSheet.create({
    strong: { fontWeight: weight.semibold, color: colors.text },
    em: { fontStyle: 'italic' },
    together: { whiteSpace: 'nowrap' } as object,
    del: { textDecorationLine: 'line-through', color: colors.textDim },
    image: { color: colors.accent, textDecorationLine: 'underline' },
    footnote: {
      fontSize: size.caption,
      lineHeight: 14,
      fontWeight: weight.semibold,
      color: colors.accentStrong,
    },
  }),
);
