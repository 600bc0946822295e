/*
 * Draws a text in one of a few named styles; a `style` from outside comes last and wins.
 */
import { Text, type TextProps } from '#/design/text/Text';
import { type } from '#/design/theme';

interface TProps extends Pick<TextProps, 'children' | 'style' | 'numberOfLines' | 'testID'> {
  kind?: 'body' | 'small' | 'faint' | 'heading' | 'title';
}

/**
 * 'title' is left out and so falls back to `title3`.
 */
const STYLES = new Map<string, keyof typeof type>([
  ['body', 'body'],
  ['small', 'small'],
  ['faint', 'caption'],
  ['heading', 'heading'],
]);

export const T = ({ kind = 'body', style, ...text }: TProps) => (
  <Text {...text} style={[type[STYLES.get(kind) ?? 'title3'], style]} />
);
