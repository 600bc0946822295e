import { chatSlots } from '#/features/chat/chat-slots';
import { BrowserButton } from './BrowserButton';
import { ChatBrowser, useHasBrowser } from './ChatBrowser';
import { paneOf } from './pane/browser-pane';

/** Shows the assistant's browser in chats. */
export function fillBrowserSlots() {
  // Each is read when it is first drawn.
  chatSlots.BrowserButton = (props) => <BrowserButton {...props} />;
  chatSlots.Browser = (props) => <ChatBrowser {...props} />;
  chatSlots.useHasBrowser = (chat) => useHasBrowser(chat);
  chatSlots.openBrowser = (chat, stepId) => paneOf(chat).show(stepId);
}
