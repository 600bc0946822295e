import { useRef, useState } from 'react';
import { getState, useStore } from '#/state/account/account-store';
import { loadOlderSessions } from '#/state/lifecycle/account-loads';

/** Loads older chats for who has come to the end of the list, until there are no more. */
export function useOlderChats() {
  const failure = useStore(({ failures }) => failures.sessions);
  const [isLoading, setLoading] = useState(false);
  const hasAll = useRef(false);
  async function load() {
    const { length } = getState().sessions;
    if (isLoading || hasAll.current || length === 0) return;
    setLoading(true);
    await loadOlderSessions();
    const { sessions, failures } = getState();
    hasAll.current = !failures.sessions && sessions.length <= length;
    setLoading(false);
  }
  return {
    isLoading,
    failure,
    retry() {
      hasAll.current = false;
      void load();
    },
    // The list calls again whenever a line at its end comes or goes: after a failure that would never stop.
    onEnd: () => void (failure || load()),
  };
}
