import { Button } from '#/design/buttons/Button';
import type { IconName } from '#/design/icons/Icon';
import { useRetries } from '#/design/status/retries';
import type { Words } from '#/design/text/verbatim';
import { Empty } from './Empty';

interface NotLoadedProps {
  icon?: IconName;
  title: Words;
  /** Why, if the title doesn't say so. */
  body?: Words;
  onRetry: () => void;
}

/** Stands in place of what couldn't be loaded. */
export function NotLoaded({ icon = 'alert-circle-outline', title, body, onRetry }: NotLoadedProps) {
  useRetries(onRetry);
  return (
    <Empty
      icon={icon}
      title={title}
      body={body}
      action={<Button kind="secondary" title="Try again" onPress={onRetry} />}
    />
  );
}
