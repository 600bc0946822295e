/*
 * Fetches the diff of one file in one change and keeps it, already shaped by shownDiff, for
 * whichever row asks next.
 */
import { Lookups } from '#/features/files/cache/lookups';
import { type Found, useLookup } from '#/features/files/cache/useLookup';
import { ostrel } from '#/state/connection/ostrel';
import { type ShownDiff, shownDiff } from './shown-diff';

/**
 * Belongs to the module and outlives the rows, so it has to be emptied by forgetDiffs on sign-out.
 */
const diffs = new Lookups<ShownDiff>();

export const forgetDiffs = () => diffs.clear();

/** What a change has done to a file; nothing is asked for before `wanted`. */
export function useDiff(
  wanted: boolean,
  sessionId: string | null,
  changeId: string,
  path: string,
): Found<ShownDiff> {
  const look = (key: string) =>
    diffs.get(key, async () => shownDiff(await ostrel.changeDiff(sessionId ?? '', changeId, path)));
  // A null key is what holds the request back.
  const key = wanted && sessionId ? JSON.stringify([sessionId, changeId, path]) : null;
  return useLookup(key, diffs.known, look);
}
