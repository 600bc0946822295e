import { eduApi } from '@ruvo/client/learning/edu-api';
import { createStore } from 'zustand/vanilla';
import { answered } from '#/state/connection/answered';
import { ostrel } from '#/state/connection/ostrel';

/** Longer than for what is only read: the assistant may have to look at somebody's answer first. */
const CHANGE_LIMIT_MS = 60_000;

/** Goes up with each change, whoever made it. What shows the service's records follows it. */
export const changes = createStore(() => 0);
export const noteChange = () => changes.setState((count) => count + 1);

/** The education service, as whoever is signed in. Photos on their way have a limit of their own. */
export const edu = eduApi({
  request: (base, path, options = {}) => {
    const ask = () => ostrel.request<never>(base, path, options);
    if (options.signal) return ask();
    if (!options.method) return answered(ask);
    const answer = answered(ask, CHANGE_LIMIT_MS);
    // Until its quiz is finished, an attempt shows nowhere else. Anything else may have arrived although its answer didn't.
    return /attempts$|answer$/.test(path) ? answer : answer.finally(noteChange);
  },
  raw: (...call) => ostrel.raw(...call),
});
