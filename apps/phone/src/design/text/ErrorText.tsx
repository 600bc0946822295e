import type { StyleProp, TextStyle } from 'react-native';
import { colors, type } from '#/design/theme';
import { Live } from './Live';
import { Text } from './Text';
import type { Words } from './verbatim';

interface ErrorTextProps {
  children?: Words | null;
  style?: StyleProp<TextStyle>;
  testID?: string;
}

/** Why an action failed, under the control that it belongs to. While all is well it takes no place, nor a gap. */
export const ErrorText = ({ children, style, testID }: ErrorTextProps) => (
  <Live style={!children && { position: 'absolute' }}>
    {children ? (
      <Text testID={testID} style={[type.small, { color: colors.dangerText, marginTop: 8 }, style]}>
        {children}
      </Text>
    ) : null}
  </Live>
);
