import type { Clock } from '@ruvo/client/clock';
import { clock as appClock } from '#/platform/clock';
import { accountSignal } from './account-signal';

/** Tells whether its account has ended, or a newer run has answered: test it after every wait. */
export type RunSignal = Pick<AbortSignal, 'aborted'>;

interface Run {
  account: AbortSignal;
  startedAt: number;
  done: Promise<unknown>;
  next?: Promise<void>;
}

/** A phone that changes networks can leave a request without an answer for minutes. */
const PATIENCE_MS = 15_000;

/**
 * A loader that runs once at a time per key. A request made while it runs starts one more run after it, and its
 * callers wait for that one: an answer that began before the news can't carry it. One that takes too long runs on beside
 * the next, and its answer counts until a newer one has come. While nobody is signed in, it does nothing.
 *
 * `load` gives false when it failed and has learned nothing.
 */
export function newestWins<Key = void>(
  load: (signal: RunSignal, key: Key) => Promise<unknown>,
  clock: Clock = appClock,
) {
  const runs = new Map<Key, Run>();
  let begun = 0;
  /** The number of the newest run that has answered. */
  const answered = new Map<Key, number>();
  const answeredBy = (key: Key) => answered.get(key) ?? 0;

  async function start(key: Key, account: AbortSignal): Promise<void> {
    const number = ++begun;
    const signal = {
      get aborted() {
        return account.aborted || answeredBy(key) > number;
      },
    };
    const run: Run = { account, startedAt: clock.elapsed(), done: Promise.resolve() };
    runs.set(key, run);
    run.done = load(signal, key)
      .then((learned) => {
        if (learned !== false) answered.set(key, Math.max(answeredBy(key), number));
      })
      .finally(() => {
        if (runs.get(key) === run && !run.next) runs.delete(key);
      });
    await run.done;
  }

  /** Settles when the run has ended, or has taken too long. */
  function endOf(run: Run): Promise<void> {
    return new Promise((resolve) => {
      const waited = clock.elapsed() - run.startedAt;
      const cancel = clock.after(Math.max(0, PATIENCE_MS - waited), resolve);
      const ended = () => {
        cancel();
        resolve();
      };
      run.done.then(ended, ended);
    });
  }

  return (key: Key): Promise<void> => {
    const account = accountSignal();
    if (account.aborted) return Promise.resolve();
    const run = runs.get(key);
    if (run?.account !== account) return start(key, account);
    run.next ??= endOf(run).then(() => (account.aborted ? undefined : start(key, account)));
    return run.next;
  };
}
