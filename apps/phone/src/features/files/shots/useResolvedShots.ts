// Screenshots of browser steps that lie on the assistant's machine.

import { isRefusal } from '@ruvo/client/calls/errors';
import type { BrowserStepFrame } from '@ruvo/client/transcript/browser-steps';
import { useEffect, useMemo, useState } from 'react';
import { cachedFile, resolveMedia } from '#/features/files/cache/file-cache';
import { Lookups } from '#/features/files/cache/lookups';

/** By the step that made them. */
const shots = new Lookups<string>();

export const forgetShots = () => shots.clear();

const MOST_REFUSALS = 2;

/** Servers that don't keep screenshots are not asked again until the app restarts. */
let refusals = 0;

async function findShot(path: string, step: string): Promise<string> {
  try {
    const { id, name } = await resolveMedia(path, step);
    const uri = await cachedFile(id, { name });
    refusals = 0;
    return uri;
  } catch (error) {
    if (isRefusal(error, 501)) refusals = MOST_REFUSALS;
    if (isRefusal(error, 404)) refusals += 1;
    throw error;
  }
}

/**
 * The frames with those screenshots that could be had. Only the newest of a chat that goes on is fetched; the others show if
 * they were.
 */
export function useResolvedShots(frames: BrowserStepFrame[], live: boolean): BrowserStepFrame[] {
  const [, setArrived] = useState(0);
  const newest = live ? frames.findLast(({ imagePath, imageCallId }) => imagePath && imageCallId) : undefined;
  const { imageCallId: id, imagePath: path } = newest ?? {};

  useEffect(() => {
    if (!id || !path || refusals >= MOST_REFUSALS) return;
    let isCurrent = true;
    shots
      .get(id, () => findShot(path, id))
      .then(
        () => isCurrent && setArrived((count) => count + 1),
        () => {},
      );
    return () => {
      isCurrent = false;
    };
  }, [id, path]);

  const found = frames.map(({ imageCallId }) => (imageCallId ? shots.known(imageCallId) : undefined)).join();
  return useMemo(() => {
    const withShot = (frame: BrowserStepFrame) => {
      const image = frame.image ? undefined : frame.imageCallId && shots.known(frame.imageCallId);
      return image ? { ...frame, image } : frame;
    };
    return found.replaceAll(',', '') ? frames.map(withShot) : frames;
  }, [frames, found]);
}
