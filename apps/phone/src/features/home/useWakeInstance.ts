import { useEffect } from 'react';
import { inForeground } from '#/platform/foreground';
import { useStore } from '#/state/account/account-store';
import { useOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { wakeInstance } from '#/state/lifecycle/wake-instance';

/** The server keeps a place in the line only for who asks for it. */
const ASKS_EVERY_MS = 30_000;

/** Wakes the user's instance whenever it sleeps, and keeps its place in the line. */
export function useWakeInstance() {
  const status = useStore(({ instance }) => instance?.status);
  const isQueued = useStore(({ instance }) => Boolean(instance?.queue) && instance?.status !== 'running');
  const online = useOnline();
  useEffect(() => {
    if (online && (status === 'asleep' || status === 'draining')) ostrel.wake().catch(() => {});
  }, [status, online]);
  useEffect(() => {
    if (!isQueued) return;
    const timer = setInterval(() => inForeground() && void wakeInstance(), ASKS_EVERY_MS);
    return () => clearInterval(timer);
  }, [isQueued]);
}
