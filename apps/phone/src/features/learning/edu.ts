import { eduApi } from '@ruvo/client/learning/edu-api';
import { answered } from '#/state/connection/answered';
import { ostrel } from '#/state/connection/ostrel';

/** Longer than for what is only read: the assistant may have to look at somebody's answer first. */
const CHANGE_LIMIT_MS = 60_000;

/** The education service, as whoever is signed in. Photos on their way have a limit of their own. */
export const edu = eduApi({
  request: (base, path, options = {}) => {
    const ask = () => ostrel.request<never>(base, path, options);
    return options.signal ? ask() : answered(ask, options.method ? CHANGE_LIMIT_MS : undefined);
  },
  raw: (...call) => ostrel.raw(...call),
});
