/*
 * Drives the wait between signing in and a running instance. On mount it wakes the instance, then
 * measures the elapsed time and fetches the account again and again, so that `instance` in the
 * store moves on. `setupView` turns these values into what the screen shows, and its queue decides
 * whether further wake calls are made. Once the status is `running` and the screen is in front,
 * everything is loaded afresh and the router moves on.
 */
import { every } from '@ruvo/client/clock';
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { refreshAll, refreshMe } from '#/state/lifecycle/account-loads';
import { wakeInstance } from '#/state/lifecycle/wake-instance';
import { pushSlots } from '#/state/push-slots';
import { setupView } from './setup-view';
import { wayOn } from './wanted-place';

const TICK_MS = 500;
const REFRESH_MS = 2500;
const WAKE_MS = 30_000;
/** Long enough to see that it is done. */
const READY_MS = 900;

export const goOn = () => router.replace(wayOn());

/** Starts the account's instance, follows it, and goes on when it runs. */
export function useSetup() {
  const instance = useStore((state) => state.instance);
  const userName = useStore((state) => state.user?.name);
  const [elapsedMs, setElapsedMs] = useState(0);
  const [noticePromised, setNoticePromised] = useState(false);
  const view = setupView({ instance, elapsedMs, noticePromised, userName });
  const isQueued = Boolean(view.queue);
  const isReady = instance?.status === 'running';
  const isInFront = useScreenFocused();

  useEffect(() => {
    // Each tick takes the difference from this start instead of adding 500 ms, so a late tick
    // doesn't make the shown time fall behind.
    const start = clock.elapsed();
    void wakeInstance();
    const ends = [
      every(clock, TICK_MS, () => setElapsedMs(clock.elapsed() - start)),
      every(clock, REFRESH_MS, () => void refreshMe()),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, []);

  useEffect(() => {
    // Out of the queue there is nothing to repeat: the cleanup of the earlier run has already
    // stopped the 30-second wake calls.
    if (!isQueued) return;
    void pushSlots.askForReady().then(setNoticePromised);
    return every(clock, WAKE_MS, () => void wakeInstance());
  }, [isQueued]);

  useEffect(() => {
    // Who has followed a link to another screen stays there.
    if (!isReady || !isInFront) return;
    // Serves as the cleanup, too: losing focus within the 900 ms cancels the move, and coming back
    // starts the full wait again.
    return clock.after(READY_MS, () => {
      void refreshAll();
      goOn();
    });
  }, [isReady, isInFront]);

  return { ...view, noticePromised };
}
