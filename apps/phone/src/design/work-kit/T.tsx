import { Text, type TextProps } from '#/design/text/Text';
import { type } from '#/design/theme';

interface TProps extends Pick<TextProps, 'children' | 'style' | 'numberOfLines' | 'testID'> {
  kind?: 'body' | 'small' | 'faint' | 'heading' | 'title';
}

const STYLES = {
  body: 'body',
  small: 'small',
  faint: 'caption',
  heading: 'heading',
  title: 'title3',
} as const;

export const T = ({ kind = 'body', style, ...text }: TProps) => (
  <Text {...text} style={[type[STYLES[kind]], style]} />
);
