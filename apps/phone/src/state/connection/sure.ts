// An answer may get lost although everything was done. Then the server is asked how things stand: so nothing is done twice,
// and nothing is called failed that was done.

import { abortError } from '@ruvo/client/calls/abort-error';
import { isRefusal, isUnclear, OstrelApiError, transient } from '@ruvo/client/calls/errors';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { createPause } from './load-again';
import { reachable } from './online';

/** Nobody stands before a button at work for longer once the request itself has ended. */
const PATIENCE_MS = 5000;
/** A server may still be at work on what was given up here. What hasn't shown by then never arrived. */
const SETTLED_MS = 60_000;
export const TRIES = 3;
/** After so long, others may have changed what somebody saw. */
export const FRESH_MS = 10_000;

export const UNSURE = 'No answer yet. This may have gone through.';
export const LOST = "This didn't go through. Try again.";
export const CHANGED_ELSEWHERE = 'This was changed elsewhere. Look at it again.';

/** Nobody knows yet whether the server has done it. */
export class UnsureError<T = unknown> extends Error {
  /** Whoever hears of it may still wait for it. Otherwise it isn't sent again: by then, others may have changed the same. */
  isWanted = false;
  /** Settles once that is known: to what has come of it, or to undefined when it never arrived. */
  readonly outcome: Promise<T | undefined>;

  constructor(outcome: Promise<T | undefined>) {
    super(UNSURE);
    this.outcome = outcome;
    outcome.catch(() => {});
  }
}

/** Says something to the person who waits, in a sentence. */
export type Tell = (message: string) => void;

/** Waits until it is known what has come of it. `tell` hears when nobody knows yet; `lost` says that it never arrived. */
export async function untilKnown<T>(doing: Promise<T>, tell: Tell, lost = LOST): Promise<T> {
  try {
    return await doing;
  } catch (error) {
    if (!(error instanceof UnsureError)) throw error;
    error.isWanted = true;
    tell(error.message);
    const outcome = (await error.outcome) as T | undefined;
    if (outcome === undefined) throw new Error(lost);
    return outcome;
  }
}

export interface SureOptions {
  /**
   * Doing it twice does no harm: what never arrived is sent again. With "soon" only while the press is fresh: later, somebody
   * may have taken it back.
   */
  again?: boolean | 'soon';
  /** When it was pressed, as `clock.elapsed()` has it. */
  pressedAt?: number;
  /** Its caller does so, and takes its time. */
  once?: boolean;
  /** Awaited before each try. */
  onTry?: () => unknown;
  /** What waits for its turn names the account that it was meant for. */
  account?: AbortSignal;
  /** Hears when nobody can tell in time. Then it settles only once that is known, as `untilKnown` does. */
  tell?: Tell;
}

/**
 * Changes something at the server. `look` asks how things stand there, and gives what has come of the change, or undefined
 * while nothing has. Fails with the server's refusal; as a lost connection does when nothing was sent; and with an
 * `UnsureError` when nobody can tell in time.
 */
export async function sure<T>(
  send: () => Promise<T>,
  look: () => Promise<T | undefined>,
  options: SureOptions = {},
): Promise<T> {
  const { again = false, once = false, onTry, account = accountSignal(), tell } = options;
  const { pressedAt = clock.elapsed() } = options;
  const mayRepeat = () => (again === 'soon' ? clock.elapsed() - pressedAt < FRESH_MS : again);
  const stopIfEnded = () => throwIfEnded(account);
  let onSilence = () => {};
  let told: UnsureError<T> | undefined;

  async function attempt(tries: number): Promise<Outcome<T>> {
    await onTry?.();
    stopIfEnded();
    try {
      const is = await send();
      stopIfEnded();
      return { is };
    } catch (error) {
      stopIfEnded();
      if (isUnclear(error)) return findOut(error, tries);
      // What is gone, or there already, may be so because of an earlier try.
      if (!again || !isRefusal(error, 404, 409)) throw error;
      const wasTried = once || tries > 1;
      const is = await (wasTried ? onceAnswered(look, account) : look()).catch(() => undefined);
      if (is === undefined) throw error;
      return { is };
    }
  }

  async function findOut(failure: unknown, tries: number): Promise<Outcome<T>> {
    onSilence();
    const isOver = mayRepeat() || hasAnswered(failure);
    const is = await (isOver ? onceAnswered(look, account) : onceSettled(look, account));
    if (is !== undefined) return { is };
    if (told?.isWanted === false) return undefined;
    if (mayRepeat() && !once && tries < TRIES) return attempt(tries + 1);
    // The press has grown old since.
    if (isOver && !mayRepeat() && !hasAnswered(failure)) return findOut(failure, tries);
    if (isOver) throw failure;
    return undefined;
  }

  stopIfEnded();
  // What can't have been sent has surely failed.
  if (!(await reachable())) throw new TypeError('Network request failed');
  const doing = new Promise<T>((resolve, reject) => {
    const outcome = attempt(1);
    function unsure() {
      told = new UnsureError(outcome.then((found) => found?.is));
      reject(account.aborted ? ended() : told);
    }
    let cancel = () => {};
    onSilence = () => {
      onSilence = () => {};
      cancel = clock.after(PATIENCE_MS, unsure);
    };
    outcome.then((found) => (found ? resolve(found.is) : unsure()), reject).finally(() => cancel());
  });
  return tell ? untilKnown(doing, tell) : doing;
}

const ended = () => abortError('The account has ended.');

function throwIfEnded(account: AbortSignal) {
  if (account.aborted) throw ended();
}

/** Looks for what has come of something that may still be under way. Gives undefined once that can't have arrived. */
export async function onceSettled<T>(look: () => Promise<T | undefined>, account = accountSignal()) {
  const pause = createPause(account);
  let quietSince: number | undefined;
  for (;;) {
    const is = await onceAnswered(look, account);
    quietSince ??= clock.elapsed();
    if (is !== undefined || clock.elapsed() - quietSince >= SETTLED_MS) return is;
    await pause();
  }
}

/** Asks until the server answers, or refuses: while it can't be reached or is busy, nobody can tell. */
export async function onceAnswered<T>(ask: () => Promise<T>, account = accountSignal()): Promise<T> {
  const pause = createPause(account);
  for (;;) {
    throwIfEnded(account);
    try {
      const answer = await ask();
      throwIfEnded(account);
      return answer;
    } catch (error) {
      if (!transient(error)) throw error;
      await pause(error);
    }
  }
}

/** A `look` for what can't be seen from here: whoever wanted it has to find out for themselves. */
export async function cannotTell(): Promise<undefined> {
  throw new Error(UNSURE);
}

/** A `look` for what was to be deleted. */
export const ifGone = (read: () => Promise<unknown>): Promise<true | undefined> =>
  read().then(
    () => undefined,
    (error) => {
      if (isRefusal(error, 404)) return true;
      throw error;
    },
  );

/** Undefined when the change never arrived. */
type Outcome<T> = { is: T } | undefined;

/** The service itself has failed, and not something on the way to it: it is at work no more. */
const hasAnswered = (error: unknown) =>
  error instanceof OstrelApiError && !error.code.startsWith('http_') && ![502, 504].includes(error.status);
