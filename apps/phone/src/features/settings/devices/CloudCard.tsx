import { Button } from '#/design/buttons/Button';
import { Toggle } from '#/design/fields/Toggle';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { notice } from '#/design/overlays/dialog';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { verbatim } from '#/design/text/verbatim';
import { patchSettings } from '#/features/settings/patch-settings';
import { agoPhrase } from '#/i18n/ages';
import { trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { setState, useStore } from '#/state/account/account-store';
import { forAccount } from '#/state/account/for-account';
import { instanceView } from '#/state/account/instance-texts';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { useDoing } from '#/state/useDoing';

const AWAKE_H = 8;
const HOUR_MS = 3_600_000;

/** The assistant's own computer: whether it runs, and for how long it stays awake. */
export function CloudCard() {
  const instance = useStore((state) => state.instance);
  const live = useStore((state) => state.live);
  const until = useStore((state) => Date.parse(state.settings?.keepAwakeUntil ?? ''));
  const isKept = useEachSecond(until > clock.now(), (now) => until > now);
  const { doing, run } = useDoing<'turn'>();
  const isRunning = instance?.status === 'running';
  const { title, subtitle } = instanceView(instance?.status, live, instance?.queue);
  const lastActive = agoPhrase(instance?.lastActiveAt, undefined, 'Last active');

  const turn = () =>
    void run(
      'turn',
      async () => {
        const ask = () => (isRunning ? ostrel.sleep() : ostrel.wake());
        await forAccount(ask).then(
          (answer) => setState({ instance: answer }),
          (error) =>
            notice(isRunning ? "Couldn't put Ruvo to sleep" : "Couldn't wake Ruvo", failureText(error)),
        );
      },
      '',
    );
  return (
    <Card>
      <Row
        icon="cloud-outline"
        title={title}
        subtitle={lastActive ? verbatim(lastActive) : (subtitle ?? undefined)}
        right={
          <Button
            kind="secondary"
            size="sm"
            title={isRunning ? 'Sleep' : 'Wake'}
            busy={doing !== null}
            onPress={turn}
          />
        }
      />
      <Row
        icon="cafe-outline"
        title="Keep awake"
        subtitle={verbatim(
          isKept
            ? trf('Until {time}', { time: timeOf(until) })
            : trf('Stay on for {n} h instead of sleeping when idle', { n: AWAKE_H }),
        )}
        right={
          <Toggle
            label="Keep awake"
            value={isKept}
            onValueChange={(on) =>
              void patchSettings({
                keepAwakeUntil: on ? new Date(clock.now() + AWAKE_H * HOUR_MS).toISOString() : null,
              })
            }
          />
        }
      />
    </Card>
  );
}

const timeOf = (ms: number) =>
  new Date(ms).toLocaleTimeString(undefined, {
    hour: 'numeric',
    minute: '2-digit',
  });
