import { Text } from '#/design/text/Text';
import { useLiveText } from '#/design/text/useLiveText';
import type { Words } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';

interface ErrorTextProps {
  children?: Words | null;
  testID?: string;
}

/** Why an action failed, under the control that it belongs to. Nothing while all is well. */
export function ErrorText({ children, testID }: ErrorTextProps) {
  useLiveText(children);
  return children ? (
    <Text aria-live="polite" testID={testID} style={[type.small, { color: colors.dangerText, marginTop: 8 }]}>
      {children}
    </Text>
  ) : null;
}
