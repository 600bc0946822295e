import { eduApi } from '@ruvo/client/learning/edu-api';
import { createStore } from 'zustand/vanilla';
import { answered } from '#/state/connection/answered';
import { ostrel } from '#/state/connection/ostrel';

/** Longer than for what is only read: the assistant may have to look at somebody's answer first. */
const CHANGE_LIMIT_MS = 60_000;

/** Goes up with each change that somebody made, from whichever screen. Screens that show the service's records follow it. */
export const changes = createStore(() => 0);

/** The education service, as whoever is signed in. Photos on their way have a limit of their own. */
export const edu = eduApi({
  request: (base, path, options = {}) => {
    const ask = () => ostrel.request<never>(base, path, options);
    if (options.signal) return ask();
    if (!options.method) return answered(ask);
    // It may have arrived although its answer didn't.
    return answered(ask, CHANGE_LIMIT_MS).finally(() => changes.setState((count) => count + 1));
  },
  raw: (...call) => ostrel.raw(...call),
});
