import { useMemo, useRef } from 'react';
import { useStore } from '#/state/account/account-store';
import { keepSame } from '#/state/keep-same';
import { type ConnectionCard, mergeConnections } from './connection-cards';

/** All services. Whichever hasn't changed stays the same object, so that its card isn't drawn again. */
export function useConnectionCards(): ConnectionCard[] {
  const listed = useStore(({ connections }) => connections);
  const last = useRef<ConnectionCard[]>([]);
  return useMemo(() => {
    last.current = keepSame(last.current, mergeConnections(listed));
    return last.current;
  }, [listed]);
}
