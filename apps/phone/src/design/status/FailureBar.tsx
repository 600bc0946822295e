/*
 * Shows a failure as a warning bar with a button, and registers the button's callback for shared
 * retries too, so a press and `retryAll` do the same work.
 */
import { Button } from '#/design/buttons/Button';
import { Icon } from '#/design/icons/Icon';
import { colors } from '#/design/theme';
import { NoticeBar } from './NoticeBar';
import { useRetries } from './retries';

interface FailureBarProps {
  /** Why a page may show old things; nothing while it doesn't. */
  failure: string | undefined;
  onRetry: () => void;
}

export function FailureBar({ failure, onRetry }: FailureBarProps) {
  // Called on every render, as hooks must be; the flag alone decides whether the retry is
  // registered.
  useRetries(onRetry, failure !== undefined);
  return (
    <NoticeBar
      tone="warn"
      text={failure ?? null}
      mark={<Icon name="alert-circle-outline" size={16} color={colors.warnText} />}
      action={<Button kind="secondary" size="sm" title="Try again" onPress={onRetry} />}
    />
  );
}
