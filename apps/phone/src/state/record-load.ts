// A record of the server that a screen shows and the phone doesn't keep.

import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { accountSignal } from './account/account-signal';
import { errorText } from './connection/error-text';
import { createRetry } from './connection/load-again';

const SLOW_MS = 1500;

interface Loaded<T> {
  data: T | null;
  /** Why the last load failed. What was loaded before it stays. */
  error: string | null;
  loading: boolean;
  /** Takes so long that the assistant must be waking up. */
  slow: boolean;
}

/** `failed` says what failed where nobody knows why. */
export function recordLoad<T>(fetch: () => Promise<T>, failed?: string) {
  const account = accountSignal();
  const state = createStore<Loaded<T>>(() => ({ data: null, error: null, loading: true, slow: false }));
  const retry = createRetry(() => account.aborted || reload(true));
  let latest = 0;

  /** Never fails. A silent one leaves what is shown, and a failure of it shows nothing new. */
  async function reload(silent = false): Promise<void> {
    latest += 1;
    const own = latest;
    const isLatest = () => own === latest;
    state.setState(silent ? { loading: true } : { loading: true, error: null, slow: false });
    const cancel = clock.after(SLOW_MS, () => isLatest() && state.setState({ slow: true }));
    try {
      const data = await fetch();
      if (isLatest()) {
        state.setState({ data, error: null });
        retry.end();
      }
    } catch (error) {
      if (isLatest()) {
        state.setState({ error: errorText(error, failed) });
        retry.failed(error);
      }
    }
    cancel();
    if (isLatest()) state.setState({ loading: false, slow: false });
  }

  /** Takes what a change was answered with. A load that began before it is older. */
  function setData(data: T) {
    latest += 1;
    state.setState({ data, error: null, loading: false, slow: false });
  }

  return {
    state,
    setData,
    /** The same for a part of it: what else is there may have changed since the change was sent. */
    edit(change: (latest: T) => T) {
      const { data } = state.getState();
      if (data !== null) setData(change(data));
    },
    reload,
    /** Nobody looks at it any more. */
    end() {
      latest += 1;
      retry.end();
    },
  };
}
