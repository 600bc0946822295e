import { useRef, useState } from 'react';
import { getState, useStore } from '#/state/account/account-store';

/** Loads older chats or payments for who has come to the end of the list, until there are no more. */
export function useOlder(list: 'sessions' | 'payments', loadOlder: () => Promise<unknown>) {
  const failure = useStore(({ failures }) => failures[list]);
  const [isLoading, setLoading] = useState(false);
  const hasAll = useRef(false);
  async function load() {
    const listed = new Set(getState()[list].map(({ id }) => id));
    if (isLoading || hasAll.current || listed.size === 0) return;
    setLoading(true);
    await loadOlder();
    const { failures, [list]: now } = getState();
    hasAll.current = !failures[list] && now.every(({ id }) => listed.has(id));
    setLoading(false);
  }
  return {
    isLoading,
    failure,
    /** The server gives no more. */
    hasAll: hasAll.current,
    retry() {
      hasAll.current = false;
      void load();
    },
    // The list calls again whenever a line at its end comes or goes: after a failure that would never stop.
    onEnd: () => void (failure || load()),
  };
}
