// How a chat shows in lists: the assistant's instance and the account service each have a form of their own.

import { spokenWords } from '@ruvo/client/transcript/spoken-words';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { oneLine } from '@ruvo/protocol/values/one-line';
import type { Chat } from './chat';
import { chatComputers } from './chat-computers';
import { labelOf } from './workspaces/workspace';

/** The instance's row. */
export const instanceRow = (chat: Chat) => ({
  id: chat.id,
  title: chat.title,
  preview: previewOf(chat),
  source: isSpoken(chat) ? 'voice' : 'app',
  pinned: chat.pinned,
  archived: chat.archived,
  started_at: chat.startedAt / 1000,
  last_active: chat.lastActive / 1000,
});

/** The account service's row. */
export const controlRow = (chat: Chat) => ({
  id: chat.id,
  title: chat.title,
  lastActive: new Date(chat.lastActive).toISOString(),
  ...liveState(chat),
});

/** Tells every device where the chat stands. */
export const announceChat = (chat: Chat) =>
  chat.account.announce('session.activity', {
    sessionId: chat.id,
    title: chat.title,
    lastActive: chat.lastActive / 1000,
    ...liveState(chat),
  });

const liveState = (chat: Chat) => ({
  runId: chat.runId,
  runState: chat.runState,
  lastSeq: chat.events.lastSeq,
  background: chat.background,
  origin: chat.origin,
  devices: chatComputers(chat),
  workspace: labelOf(chat),
});

const isSpoken = ({ messages }: Chat) =>
  spokenWords(messages.find(({ role }) => role === 'user')?.content ?? '').isSpoken;

const PREVIEW_LENGTH = 160;

function previewOf({ messages }: Chat) {
  const last = messages.findLast(({ role, content }) => role !== 'tool' && content.trim());
  return cutText(oneLine(last?.content ?? ''), PREVIEW_LENGTH);
}
