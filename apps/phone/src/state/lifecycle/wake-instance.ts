import { accountSignal } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { refreshMe } from './account-loads';

/** Wakes the user's own instance, or keeps its place in the line. A failure says nothing new: the account is read again anyhow. */
export async function wakeInstance() {
  const account = accountSignal();
  const before = getState().instance;
  const instance = await ostrel.wake().catch(() => null);
  // An event that came meanwhile is newer.
  if (instance && !account.aborted && getState().instance === before) setState({ instance });
}

/** For who asks how it is: when it doesn't run, they want it to. */
export const retryInstance = () =>
  Promise.all([getState().instance?.status !== 'running' && wakeInstance(), refreshMe()]);
