/*
 * Shows one line of small text, indented on both sides.
 */
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';

export const Nothing = ({ text }: { text: string }) => (
  <Text style={[type.small, { paddingHorizontal: space(4) }]}>{text}</Text>
);
