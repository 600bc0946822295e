import { runBrowserStream } from '@ruvo/client/remote-browser/browser-stream';
import { useEffect } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { useInForeground } from '#/state/useInForeground';
import { useSelected } from '#/state/useSelected';
import type { BrowserPane } from './browser-pane';
import type { PaneState } from './pane-state';

/** Whether anything can change that the chat would want to know. */
const isWorthWatching = ({ streaming, view }: PaneState) => streaming || view.tabs.length > 0;
const frontId = ({ open, front }: PaneState) => (open && front && !front.closed ? front.id : null);

/** Keeps the pane up to date while it is on screen. Pictures come only of the tab in front, and only while somebody sees it. */
export function useBrowserView(pane: BrowserPane, hidden: boolean) {
  const isFocused = useScreenFocused();
  const inFront = useInForeground() && isFocused;
  const isWatching = useSelected(pane.state, isWorthWatching) && inFront;
  const front = useSelected(pane.state, frontId);
  const filmed = hidden ? null : front;

  const handed = useStore(({ handedPages }) => handedPages);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a page may have been handed over in another chat.
  useEffect(() => {
    if (inFront) void pane.look();
  }, [pane, inFront, handed]);

  useEffect(() => {
    if (!isWatching) return;
    const end = new AbortController();
    void runBrowserStream(ostrel, {
      watch: () => (filmed ? [filmed] : []),
      signal: end.signal,
      onView: pane.see,
      onFrame: pane.hear,
      onHeard: pane.hearing.heard,
      kicks: pane.hearing.kicks,
      clock,
    });
    return () => end.abort();
  }, [pane, isWatching, filmed]);
}
