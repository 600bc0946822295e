import { isBrowserTool } from '@ruvo/client/chats/browser-tools';
import { browserCalls } from '@ruvo/client/transcript/turn-views';
import { withoutTypedSecrets } from '@ruvo/client/transcript/typed-secrets';
import { useMemo } from 'react';
import type { OpenChat } from '#/features/chat/chat-slots';
import type { ChatState } from '#/features/chat/engine/chat-state';
import type { BrowserPane } from '#/features/remote-browser/pane/browser-pane';
import { isStreaming } from '#/features/remote-browser/pane/chat-browsing';
import { useSelected } from '#/state/useSelected';
import { BrowserSheet } from './BrowserSheet';

/** A list with the same steps as before counts as the same. */
const callsIn = ({ turns }: ChatState) => browserCalls(turns, isBrowserTool);
const NONE = () => [];

/** The replay of what the chat has done in browsers. Nothing is gathered for it while it is closed. */
export function ChatReplay({ chat, pane }: { chat: OpenChat; pane: BrowserPane }) {
  const { open, stepId } = useSelected(pane.replay, (replay) => replay);
  const calls = useSelected(chat.view, open ? callsIn : NONE);
  const live = useSelected(chat.view, isStreaming);
  return (
    <BrowserSheet
      open={open}
      onClose={() => pane.replay.setState({ open: false })}
      calls={useMemo(() => withoutTypedSecrets(calls), [calls])}
      focusId={stepId}
      live={live}
    />
  );
}
