import { StyleSheet } from 'react-native';
import { Text, type TextProps } from '#/design/text/Text';
import { type } from '#/design/theme';
import { textWay } from '#/features/rich-text/Way';

/** What machines write. It runs from left to right in every language, as the box must in which it stands. */
export const Code = ({ style, ...rest }: TextProps) => (
  <Text selectable {...rest} style={[type.mono, styles.code, textWay('ltr'), style]} />
);

const styles = StyleSheet.create({
  code: { fontSize: 12, lineHeight: 18 },
});
