import type { ComponentProps } from 'react';
import type { chatSlots, OpenChat } from '#/features/chat/chat-slots';
import { useSelected } from '#/state/useSelected';
import { BrowserDock } from './dock/BrowserDock';
import { paneOf } from './pane/browser-pane';
import type { PaneState } from './pane/pane-state';
import { useBrowserPane } from './pane/useBrowserPane';
import { ChatReplay } from './replay/ChatReplay';

const isOpen = ({ open }: PaneState) => open;

export const useHasBrowser = (chat: OpenChat) => useSelected(paneOf(chat).state, isOpen);

/** The assistant's browser in a chat: live, or step by step as it was. */
export function ChatBrowser({ chat, hidden: writing }: ComponentProps<typeof chatSlots.Browser>) {
  const { pane, hidden } = useBrowserPane(chat, writing);
  const open = useSelected(pane.state, isOpen);
  return (
    <>
      {open ? <BrowserDock pane={pane} hidden={hidden} /> : null}
      <ChatReplay chat={chat} pane={pane} />
    </>
  );
}
