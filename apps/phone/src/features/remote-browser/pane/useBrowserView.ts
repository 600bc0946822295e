import { runBrowserStream } from '@ruvo/client/remote-browser/browser-stream';
import { useEffect } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clock } from '#/platform/clock';
import { streamKicks } from '#/platform/stream-kicks';
import { ostrel } from '#/state/connection/ostrel';
import { useInForeground } from '#/state/useInForeground';
import { useSelected } from '#/state/useSelected';
import type { BrowserPane } from './browser-pane';
import type { PaneState } from './pane-state';

/** Whether anything can change that the chat would want to know. */
const isWorthWatching = ({ streaming, used, view }: PaneState) => streaming || (used && view.tabs.length > 0);
const frontId = ({ open, front }: PaneState) => (open && front && !front.closed ? front.id : null);

/** Keeps the pane up to date while it is on screen. Pictures come only of the tab in front, and only while somebody sees it. */
export function useBrowserView(pane: BrowserPane, hidden: boolean) {
  const isFocused = useScreenFocused();
  const inFront = useInForeground() && isFocused;
  const isWatching = useSelected(pane.state, isWorthWatching) && inFront;
  const front = useSelected(pane.state, frontId);
  const filmed = hidden ? null : front;

  useEffect(() => {
    if (inFront) void pane.look();
  }, [pane, inFront]);

  useEffect(() => {
    if (!isWatching) return;
    const end = new AbortController();
    void runBrowserStream(ostrel, {
      watch: () => (filmed ? [filmed] : []),
      signal: end.signal,
      onView: pane.see,
      onFrame: pane.hear,
      kicks: streamKicks,
      clock,
    });
    return () => end.abort();
  }, [pane, isWatching, filmed]);
}
