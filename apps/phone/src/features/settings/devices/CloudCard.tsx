/*
 * Shows the state of the cloud instance, with a button to wake it or put it to sleep and a switch
 * that keeps it awake for some hours. What it shows comes from the account store. The button sends
 * its call through sure and writes the answer back to the store, while the switch only patches the
 * settings.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { verbatim } from '#/design/text/verbatim';
import { patchSettings } from '#/features/settings/patch-settings';
import { tellFailure } from '#/features/shared/do-or-tell';
import { agoPhrase } from '#/i18n/ages';
import { trf } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { setState, useStore } from '#/state/account/account-store';
import { instanceView } from '#/state/account/instance-texts';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';

/**
 * Used both in the switch's subtitle and in the time that is sent, so the promise and the setting
 * stay the same.
 */
const AWAKE_H = 8;
const HOUR_MS = 3_600_000;

/** The assistant's own computer: whether it runs, and for how long it stays awake. */
export function CloudCard() {
  const instance = useStore((state) => state.instance);
  const live = useStore((state) => state.live);
  // A time that can't be parsed becomes NaN. Comparing NaN with now() gives false, so the switch
  // then reads as off.
  const until = useStore((state) => Date.parse(state.settings?.keepAwakeUntil ?? ''));
  // The server keeps it awake by its own clock.
  const { now } = ostrel.serverTime;
  const isKept = useEachSecond(until > now(), () => until > now());
  const [isTurning, setTurning] = useState(false);
  const isRunning = instance?.status === 'running';
  const { title, subtitle } = instanceView(instance?.status, live, instance?.queue);
  const lastActive = agoPhrase(instance?.lastActiveAt, undefined, 'Last active');

  // Works with the instance and isRunning of the render in which the button was pressed. Later
  // store updates don't change which call is made or which failure is told.
  async function turn() {
    const account = accountSignal();
    setTurning(true);
    // Compares the fetched status with the one at the time of the press. Undefined means that
    // nothing has changed yet, and a different status hands back the fresh instance as the answer.
    // The inner now is that instance, not the clock above.
    async function look() {
      const now = await ostrel.instance();
      return now.status === instance?.status ? undefined : now;
    }
    try {
      // The answer is stored only if the store still holds the same instance object as at the
      // press. Otherwise the updater returns an empty patch, and the newer state stays.
      const answer = await sure(() => (isRunning ? ostrel.sleep() : ostrel.wake()), look, { again: true });
      // Presence tells of each step by itself, and may have gone further.
      setState((now) => (now.instance === instance ? { instance: answer } : {}));
    } catch (error) {
      tellFailure(isRunning ? "Couldn't put Ruvo to sleep" : "Couldn't wake Ruvo", error, account);
    }
    setTurning(false);
  }
  // The last active time, when there is one, takes the place of the view's subtitle. Switching on
  // at 12:00 server time sends 20:00, 8 × 3,600,000 ms later, as an ISO string, and switching off
  // sends null.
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
            busy={isTurning}
            onPress={() => void turn()}
          />
        }
      />
      <SwitchRow
        icon="cafe-outline"
        title="Keep awake"
        subtitle={verbatim(
          isKept
            ? trf('Until {time}', { time: timeOf(until) })
            : trf('Stay on for {n} h instead of sleeping when idle', { n: AWAKE_H }),
        )}
        value={isKept}
        onValueChange={(on) =>
          void patchSettings({
            keepAwakeUntil: on ? new Date(now() + AWAKE_H * HOUR_MS).toISOString() : null,
          })
        }
      />
    </Card>
  );
}

/**
 * The undefined locale means the runtime's default, which also decides between a 12-hour and a
 * 24-hour clock.
 */
const timeOf = (ms: number) =>
  new Date(ms).toLocaleTimeString(undefined, {
    hour: 'numeric',
    minute: '2-digit',
  });
