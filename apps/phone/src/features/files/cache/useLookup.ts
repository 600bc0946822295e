import { OstrelApiError } from '@ruvo/client/calls/errors';
import { useCallback, useEffect, useState } from 'react';
import { useStore } from '#/state/account/account-store';
import { useOnline } from '#/state/connection/online';

export interface Found<T> {
  value?: T;
  /** Absent while it is looked up. */
  failure?: 'gone' | 'unreachable';
  retry: () => void;
}

/** A server that answers at all, and not only that it is busy or asleep, has no such file. */
const failureOf = (error: unknown) =>
  error instanceof OstrelApiError && error.status < 500 && error.status !== 429 ? 'gone' : 'unreachable';

/**
 * What a lookup gives for the key, or nothing without one. What is known shows at once. What couldn't be reached is looked up
 * again as soon as the server can be.
 */
export function useLookup<T>(
  key: string | null | undefined,
  known: (key: string) => T | undefined,
  look: (key: string) => Promise<T>,
): Found<T> {
  const online = useOnline();
  const instance = useStore(({ instance }) => instance?.status);
  const [attempt, setAttempt] = useState(0);
  const [answer, setAnswer] = useState<{ key: string } & Omit<Found<T>, 'retry'>>();
  const value = key ? known(key) : undefined;
  const isKnown = value !== undefined;

  // biome-ignore lint/correctness/useExhaustiveDependencies: it looks anew when the server may have come back.
  useEffect(() => {
    if (!key || isKnown) return;
    let isCurrent = true;
    look(key).then(
      (found) => isCurrent && setAnswer({ key, value: found }),
      (error) => isCurrent && setAnswer({ key, failure: failureOf(error) }),
    );
    return () => {
      isCurrent = false;
    };
  }, [key, isKnown, online, instance, attempt]);

  const retry = useCallback(() => {
    setAnswer(undefined);
    setAttempt((count) => count + 1);
  }, []);
  if (isKnown) return { value, retry };
  return answer?.key === key ? { ...answer, retry } : { retry };
}
