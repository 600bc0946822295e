/*
 * Gives a chat its browser pane, tells the pane what the chat is doing, and calls for the user
 * when a tab is handed over.
 */
import { useEffect } from 'react';
import { haptic } from '#/design/buttons/haptic';
import { typesOnScreen } from '#/design/fields/keyboard';
import { announce } from '#/design/text/announce';
import type { OpenChat } from '#/features/chat/chat-slots';
import { useSelected } from '#/state/useSelected';
import { type BrowserPane, paneOf } from './browser-pane';
import { hasUsedOwnBrowser, isInOwnBrowser, isStreaming } from './chat-browsing';
import type { PaneState } from './pane-state';
import { useBrowserView } from './useBrowserView';

export const needsUser = ({ tabs }: PaneState) => tabs.some(({ handoff }) => handoff);

/** The chat's browser, kept up to date. `writing`: somebody writes a message, and needs the room. */
export function useBrowserPane(chat: OpenChat, writing: boolean): { pane: BrowserPane; hidden: boolean } {
  const pane = paneOf(chat);
  const streaming = useSelected(chat.view, isStreaming);
  const browsing = useSelected(chat.view, isInOwnBrowser);
  const used = useSelected(chat.view, hasUsedOwnBrowser);
  useEffect(() => pane.work({ streaming, browsing, used }), [pane, streaming, browsing, used]);

  // Where no keyboard comes up, there is room for both.
  const hidden = writing && typesOnScreen();
  // A hidden pane still hears about its tabs, but asks for no pictures.
  useBrowserView(pane, hidden);

  const attention = useSelected(pane.state, needsUser);
  // `attention` is a plain yes or no, so a second tab that needs the user sets off nothing more.
  // The tap and the announcement come again only after no tab has needed them for a while.
  useEffect(() => {
    if (!attention) return;
    haptic.tap();
    announce('Ruvo needs you');
  }, [attention]);
  return { pane, hidden };
}
