import { eduApi } from '@ruvo/client/learning/edu-api';
import { createStore } from 'zustand/vanilla';
import { ostrel } from '#/state/connection/ostrel';

/** Goes up with each change, whoever made it. What shows the service's records follows it. */
export const changes = createStore(() => 0);
export const noteChange = () => changes.setState((count) => count + 1);

/** Changes that no other screen shows: to a quiz that isn't finished, and to photos on their way. */
const UNSEEN = /attempts$|answer$|\/capture\b/;

/** The education service, as whoever is signed in. */
export const edu = eduApi({
  request(base, path, options) {
    const answer = ostrel.request<never>(base, path, options);
    // It may have arrived although its answer didn't.
    return options?.method && !UNSEEN.test(path) ? answer.finally(noteChange) : answer;
  },
  raw: (...call) => ostrel.raw(...call),
});
