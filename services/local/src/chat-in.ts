import type { Call } from './app';
import { type Chat, chatsOf } from './chat';
import { notFound } from './refusal';

/** The chat that the path names by `:id`. */
export function chatIn(c: Call): Chat {
  const chat = chatsOf(c.var.account).get(c.req.param('id') ?? '');
  if (!chat) throw notFound('chat');
  return chat;
}
