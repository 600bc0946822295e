/*
 * Draws the agent's pointer over the page's picture, or nothing. The view and the streaming flag
 * come from the pane's store, `cursorFor` weighs them against the server's time, and
 * `BrowserCursor` gets the pointer with this tab's agent events.
 */
import { cursorAction, cursorFor } from '@ruvo/client/remote-browser/cursor';
import type { KnownTab } from '@ruvo/client/remote-browser/tabs';
import { useMemo } from 'react';
import { useEachSecond } from '#/design/motion/useEachSecond';
import type { BrowserPane } from '#/features/remote-browser/pane/browser-pane';
import { ostrel } from '#/state/connection/ostrel';
import { useSelected } from '#/state/useSelected';
import { BrowserCursor } from './BrowserCursor';

interface PageCursorProps {
  pane: BrowserPane;
  tab: KnownTab;
  size: { width: number; height: number };
}

/** The assistant's pointer, while it is at work in this tab or was just now. */
export function PageCursor({ pane, tab, size }: PageCursorProps) {
  const view = useSelected(pane.state, (state) => state.view);
  const streaming = useSelected(pane.state, (state) => state.streaming);
  const { pointer, pointerEvents } = view;
  // The answer depends on the time as well, so it can change while the store stays the same.
  const isShown = useEachSecond(
    pointer !== null,
    () => cursorFor(view, tab, streaming, ostrel.serverTime.now()) !== null,
  );
  // `filter` makes a new array; kept here, it stays the same one across renders.
  const events = useMemo(
    () => pointerEvents.filter((event) => event.tab === tab.id && event.source === 'agent'),
    [pointerEvents, tab.id],
  );
  if (!pointer || !isShown) return null;
  return <BrowserCursor pointer={pointer} events={events} action={cursorAction(pointer, tab)} size={size} />;
}
