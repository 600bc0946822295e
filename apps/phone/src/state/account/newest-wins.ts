import type { Clock } from '@ruvo/client/clock';
import { clock as appClock } from '#/platform/clock';
import { accountSignal } from './account-signal';

/** Tells whether its account has ended, or a newer run has answered: test it after every wait. */
export type RunSignal = Pick<AbortSignal, 'aborted'>;

interface Run {
  account: AbortSignal;
  startedAt: number;
  done: Promise<void>;
  /** Took so long that this one began beside it. Its answer counts until this one has one. */
  slow?: Run;
  isOutdated: boolean;
  next?: Promise<void>;
}

/** A phone that changes networks can leave a request without an answer for minutes. */
const PATIENCE_MS = 15_000;

/**
 * A loader that runs once at a time per key. A request made while it runs starts one more run after it, and its
 * callers wait for that one: an answer that began before the news can't carry it. While nobody is signed in, it does
 * nothing.
 */
export function newestWins<Key = void>(
  load: (signal: RunSignal, key: Key) => Promise<void>,
  clock: Clock = appClock,
) {
  const runs = new Map<Key, Run>();

  async function start(key: Key, account: AbortSignal, slow?: Run): Promise<void> {
    const run: Run = {
      account,
      startedAt: clock.elapsed(),
      slow,
      isOutdated: false,
      done: Promise.resolve(),
    };
    runs.set(key, run);
    const signal = {
      get aborted() {
        return account.aborted || run.isOutdated;
      },
    };
    run.done = load(signal, key)
      .then(() => {
        for (let older = run.slow; older; older = older.slow) older.isOutdated = true;
      })
      .finally(() => {
        run.slow = undefined;
        if (runs.get(key) === run && !run.next) runs.delete(key);
      });
    return run.done;
  }

  /** Settles when the run has ended, or has taken too long: then to the run itself. */
  function endOf(run: Run): Promise<Run | undefined> {
    return new Promise((resolve) => {
      const waited = clock.elapsed() - run.startedAt;
      const cancel = clock.after(Math.max(0, PATIENCE_MS - waited), () => resolve(run));
      const ended = () => {
        cancel();
        resolve(undefined);
      };
      run.done.then(ended, ended);
    });
  }

  return (key: Key): Promise<void> => {
    const account = accountSignal();
    if (account.aborted) return Promise.resolve();
    const run = runs.get(key);
    if (run?.account !== account) return start(key, account);
    run.next ??= endOf(run).then((slow) => (account.aborted ? undefined : start(key, account, slow)));
    return run.next;
  };
}
