import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';

interface ErrorTextProps {
  children?: Words | null;
  testID?: string;
}

/** Why an action failed, under the control that it belongs to. While all is well it takes no place, nor a gap. */
export const ErrorText = ({ children, testID }: ErrorTextProps) => (
  <Live style={!children && { position: 'absolute' }}>
    {children ? (
      <Text testID={testID} style={[type.small, { color: colors.dangerText, marginTop: 8 }]}>
        {children}
      </Text>
    ) : null}
  </Live>
);
