import { Button } from '#/design/buttons/Button';
import { Icon } from '#/design/icons/Icon';
import { NoticeBar } from '#/design/status/NoticeBar';
import type { Words } from '#/design/text/verbatim';
import { colors } from '#/design/theme';

interface AccessBarProps {
  /** What the phone keeps from the app, so that something does nothing though it is on. Null while there is no such thing. */
  text: Words | null;
  onAsk: () => void;
}

export const AccessBar = ({ text, onAsk }: AccessBarProps) => (
  <NoticeBar
    tone="warn"
    text={text}
    mark={<Icon name="alert-circle-outline" size={16} color={colors.warnText} />}
    action={<Button kind="secondary" size="sm" title="Turn on" onPress={onAsk} />}
  />
);
