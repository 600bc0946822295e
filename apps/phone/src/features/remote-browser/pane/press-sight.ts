// People press what they see. On a bad line pictures come late: then what they press may be another page by now.

import type { Clock } from '@ruvo/client/clock';
import type { BrowserFrame } from '@ruvo/protocol/computers/remote-browser';
import type { StoreApi } from 'zustand/vanilla';
import { UNREAD_MS } from '#/design/unread';
import { clock as appClock } from '#/platform/clock';
import type { PaneState } from './pane-state';

/** What comes of a press shows soon after its answer, or never. */
const SHOWN_MS = 2000;
/** Another page may take longer. */
const PAGE_MS = 10_000;

interface Sight {
  state: Pick<StoreApi<PaneState>, 'getState'>;
  /** The latest picture of each tab. */
  frames: Pick<StoreApi<ReadonlyMap<string, BrowserFrame>>, 'getState' | 'subscribe'>;
  /** Asks how things stand in the browser. */
  look: () => Promise<unknown>;
  clock?: Clock;
}

/** Knows when somebody can see what a press has done. */
export function createPressSight({ state, frames, look, clock = appClock }: Sight) {
  const tabOf = (id: string) => state.getState().known.find((tab) => tab.id === id);
  const pause = (ms: number) => new Promise<void>((resolve) => void clock.after(ms, resolve));

  /** Resolves with the next picture of the tab for which that holds, or at the latest then: with whether it has come. */
  const untilPicture = (id: string, holds: (picture: BrowserFrame) => boolean, latest: Promise<void>) =>
    new Promise<boolean>((resolve) => {
      const last = frames.getState().get(id);
      const ignore = frames.subscribe(() => {
        const picture = frames.getState().get(id);
        if (picture && picture !== last && holds(picture)) resolve(true);
      });
      void latest.then(() => resolve(false)).then(ignore);
    });

  return {
    /** Follows a press that was just sent. Resolves with whether those that wait for that still mean the page that is there. */
    async ofPress(
      id: string,
      answer: Promise<unknown>,
      onShown: (isSamePage: boolean) => void,
    ): Promise<boolean> {
      const before = tabOf(id);
      const isSamePage = () => tabOf(id)?.url === before?.url;
      const isShown = (picture?: BrowserFrame) => {
        const now = tabOf(id);
        // The page that it leads to is on its way.
        if (now?.loading && !before?.loading && isSamePage()) return false;
        return picture !== undefined && now !== undefined && picture.at > now.lastActivityAt;
      };
      const held = () => frames.getState().get(id);
      const wait = () => pause(SHOWN_MS);
      const latest = answer.then(wait, wait);
      const next = untilPicture(id, (picture) => !isSamePage() && isShown(picture), latest);
      // On the same page, the news that come by themselves may still be of what was typed before.
      await Promise.race([answer.then(look, look), next]);
      if (isSamePage() && !isShown(held())) await untilPicture(id, isShown, latest);
      const counts = isSamePage();
      // On a slow line, they still look at the page before.
      if (!counts && !(await next) && !isShown(held())) await untilPicture(id, isShown, pause(PAGE_MS));
      onShown(counts);
      if (!counts) await pause(UNREAD_MS);
      return counts;
    },

    /** For a page that takes the place of another one by itself: nobody means it before they have seen it. */
    async ofPage(id: string): Promise<boolean> {
      await untilPicture(id, () => true, pause(PAGE_MS));
      await pause(UNREAD_MS);
      return false;
    },
  };
}
