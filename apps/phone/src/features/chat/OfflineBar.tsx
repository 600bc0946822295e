import { Icon } from '#/design/icons/Icon';
import { NoticeBar } from '#/design/status/NoticeBar';
import { useHeld } from '#/design/status/useHeld';
import { verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { tr, trn } from '#/i18n/lookup';

const HELD_FOR = 1000;

interface OfflineBarProps {
  online: boolean;
  /** How many messages wait to be sent. */
  waiting: number;
}

function textFor({ online, waiting }: OfflineBarProps): string {
  if (online) {
    return trn(waiting, 'one:Sending {n} waiting message…|other:Sending {n} waiting messages…');
  }
  if (waiting === 0) {
    return tr("No signal. Messages you write are kept and sent when you're back online.");
  }
  return trn(
    waiting,
    "one:No signal. {n} message is waiting and will send when you're back online.|other:No signal. {n} messages are waiting and will send when you're back online.",
  );
}

/** Tells that the signal is gone, and what becomes of messages until it is back. */
export function OfflineBar({ online, waiting }: OfflineBarProps) {
  // Every message waits for a moment on its way.
  const shown = useHeld(!online || waiting > 0, HELD_FOR);
  const icon = online ? 'cloud-upload-outline' : 'cloud-offline-outline';
  return (
    <NoticeBar
      tone="warn"
      mark={<Icon name={icon} size={16} color={colors.warnText} />}
      text={shown ? verbatim(textFor({ online, waiting })) : null}
    />
  );
}
