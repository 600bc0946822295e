import { Text } from '#/design/Text';
import { colors, type } from '#/design/theme';
import { useLiveText } from '#/design/useLiveText';
import type { Words } from '#/design/verbatim';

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
