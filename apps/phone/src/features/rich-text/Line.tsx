/*
 * Draws one run of inline tokens as selectable text that follows the direction of its block.
 * `Line` picks the path: lines with a formula on phones go through `RoomyLine`, which measures the
 * formulas and raises the line height, and then on to `PlainLine`. All others go to `PlainLine` at
 * once.
 */
import type { Inline } from '@ruvo/visuals/markdown/blocks';
import { flatInline } from '@ruvo/visuals/markdown/media';
import { plainText } from '@ruvo/visuals/markdown/plain-text';
import { type ReactNode, use } from 'react';
import { Platform, type TextStyle } from 'react-native';
import { Text, type TextProps } from '#/design/text/Text';
import { type Verbatim, verbatim } from '#/design/text/verbatim';
import { useTypesetter } from './typesetter';
import { textWay, Way, wayMark } from './Way';
import { words } from './words';

interface LineProps extends Omit<TextProps, 'children' | 'style'> {
  tokens: readonly Inline[];
  style: TextStyle;
  /**
   * Stands in an array of children with the words, so an element given here needs a key, as does
   * one in `after`.
   */
  before?: ReactNode | Verbatim;
  after?: ReactNode;
}

/** A text that runs the way of its block. */
function PlainLine({ tokens, style, before, after, ...props }: LineProps) {
  const way = use(Way);
  const mark = verbatim(wayMark(plainText(tokens), way));
  return (
    <Text selectable {...props} style={[textWay(way), style]}>
      {[mark, before, ...words(tokens, style), after]}
    </Text>
  );
}

/** Phones keep all lines at the same height, so that a tall formula would run into the line above. */
function RoomyLine({ tokens, style, ...props }: LineProps) {
  const typeset = useTypesetter();
  const { fontSize = 0, lineHeight = 0 } = style;
  // Anything but a formula counts as 0, and so does a formula while there is no typesetter. The
  // height of the style is thus the least: 22 with heights 0 and 31 gives 31, with 0 and 18 it
  // stays 22.
  const heights = flatInline(tokens).map(
    (token) => (token.type === 'math' && typeset?.(token.tex, { display: false, fontSize })?.height) || 0,
  );
  return (
    <PlainLine
      {...props}
      tokens={tokens}
      style={{ ...style, lineHeight: Math.max(lineHeight, ...heights) }}
    />
  );
}

export const Line = (props: LineProps) =>
  Platform.OS !== 'web' && props.tokens.some(({ type }) => type === 'math') ? (
    <RoomyLine {...props} />
  ) : (
    <PlainLine {...props} />
  );
