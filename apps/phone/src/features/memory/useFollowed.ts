import { isNotFound } from '@ruvo/client/calls/errors';
import { every } from '@ruvo/client/clock';
import { type Href, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useLeaveGone } from '#/design/headers/useLeaveGone';
import { mustKeepScreens } from '#/design/keep-screens';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useRecord } from '#/features/shared/useRecord';
import { clock } from '#/platform/clock';
import { inForeground, onForegroundChange } from '#/platform/foreground';
import { getState } from '#/state/account/account-store';
import { isOnline, subscribeOnline } from '#/state/connection/online';
import { movedTo, type Node, newPlaces } from './tree';

const LOOK_EVERY_MS = 30_000;

interface Followed<N, Data> {
  loadTree: () => Promise<readonly N[]>;
  load: (tree: Promise<readonly N[]>) => Promise<Data>;
  /** Another device has moved it there. */
  onMoved: (to: string) => void;
  /** Somebody has begun to write something here. */
  isWritten: boolean;
  /** Where its reader goes when it is gone, and they came from nowhere. */
  fallback: Href;
}

/**
 * Loads what stands at a path, and follows what other devices do to it. No news tells of that, so an open page looks by itself. It
 * leaves what is gone, unless somebody has written about it.
 */
export function useFollowed<N extends Node<N>, Data>(path: string, followed: Followed<N, Data>) {
  const { loadTree, load, onMoved, isWritten, fallback } = followed;
  const navigation = useNavigation();
  /** As it was when this was last in its place. */
  const seen = useRef<readonly N[]>([]);
  const [isGone, setGone] = useState(false);
  const isAsked = useRef(false);
  const record = useRecord(async () => {
    const asking = loadTree();
    asking.catch(() => {});
    try {
      const data = await load(asking);
      seen.current = await asking.catch(() => seen.current);
      setGone(false);
      return data;
    } catch (error) {
      if (isNotFound(error)) {
        const to = movedTo(seen.current, await asking, path);
        // Whoever is writing in a sheet is taken along only by what they do there.
        const mayMove = isAsked.current || !mustKeepScreens();
        if (to && mayMove && navigation.isFocused()) onMoved(to);
        setGone(!to);
      }
      throw error;
    }
  });

  useLeaveGone(isGone && record.data !== null && !isWritten, fallback);
  async function reload() {
    isAsked.current = true;
    await record.reload();
    isAsked.current = false;
  }

  const isInFront = useScreenFocused();
  const look = useEffectEvent(() => {
    // What hasn't loaded yet is tried again anyway, and nobody is woken for this.
    const mayLook = record.data !== null && getState().instance?.status !== 'asleep';
    if (mayLook && isOnline() && inForeground()) void record.reload();
  });
  useEffect(() => {
    if (!isInFront) return;
    const ends = [every(clock, LOOK_EVERY_MS, look), onForegroundChange(look), subscribeOnline(look)];
    return () => {
      for (const end of ends) end();
    };
  }, [isInFront]);
  const isElsewhere = async () => newPlaces(seen.current, await loadTree(), path).length > 0;
  return { ...record, reload, isGone, isElsewhere };
}
