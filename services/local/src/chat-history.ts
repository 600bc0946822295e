// The stored side of a chat: its messages, the record of its runs, and the ways to begin again from a message.

import { readMessage } from '@ruvo/client/transcript/user-message';
import { z } from 'zod';
import type { App, Call } from './app';
import { Chat, type StoredMessage } from './chat';
import { chatIn } from './chat-in';
import { announceChat, instanceRow } from './chat-rows';
import { readBody } from './read-body';
import { notFound, Refusal } from './refusal';
import { refuseDuringRun } from './runs';

/** Longer tool output is cut in lists, and fetched whole when somebody opens it. */
const LISTED_OUTPUT = 20_000;

export function chatHistory(app: App) {
  const path = '/u/ostrel-cloud/sessions/:id';

  app.get('/u/api/sessions/:id/messages', (c) => {
    const { id, messages } = chatIn(c);
    // A limit that is missing, zero or not a number means the whole chat.
    const limit = Number(c.req.query('limit')) || messages.length;
    const offset = Number(c.req.query('offset') ?? 0);
    // Pages are counted back from the newest message, but keep the oldest first. With 10 messages,
    // offset 3 and limit 4, `end` is 7 and the page holds indexes 3 to 6. Both bounds stop at 0,
    // because slice would count a negative one from the end.
    const end = Math.max(0, messages.length - offset);
    const page = messages.slice(Math.max(0, end - limit), end);
    const pagination = { total: messages.length, offset, limit };
    return c.json({ session_id: id, data: page.map(listed), pagination });
  });

  app.get(`${path}/tool-output/:messageId`, (c) => {
    const message = chatIn(c).messages.find(({ id }) => String(id) === c.req.param('messageId'));
    if (message?.role !== 'tool') throw notFound('tool output');
    return c.json({ content: message.content });
  });

  app.get(`${path}/runs`, (c) => c.json({ runs: chatIn(c).outcomes }));

  app.post(`${path}/rewind`, async (c) => {
    const chat = chatIn(c);
    const message = await messageIn(c, chat);
    // Removes the chosen message too, with whatever follows it. This happens in place, since the
    // chat's array is readonly as a field.
    chat.messages.splice(chat.messages.indexOf(message));
    // Messages are stamped in seconds and runs in milliseconds, hence the factor. Runs that began
    // before the message keep their outcome.
    chat.outcomes = chat.outcomes.filter(({ startedAt }) => startedAt < message.timestamp * 1000);
    chat.interrupted = null;
    announceChat(chat);
    return c.json({ rewound: true });
  });

  app.post(`${path}/branch`, async (c) => {
    const chat = chatIn(c);
    const message = await messageIn(c, chat);
    const { title } = await readBody(c, z.object({ title: z.string().optional() }));
    const branch = new Chat(chat.account, title ?? `${chat.title ?? 'Chat'} (branch)`);
    // Stops short of the chosen message, whose text goes back in the answer instead. The old id is
    // dropped because store() gives every copy an id and a session_id of its own.
    for (const { id, ...earlier } of chat.messages.slice(0, chat.messages.indexOf(message))) {
      branch.store(earlier);
    }
    announceChat(branch);
    return c.json({ session: instanceRow(branch), text: readMessage(message.content).text });
  });
}

function listed(message: StoredMessage) {
  const bytes = Buffer.byteLength(message.content);
  // An output of exactly 20,000 bytes still passes whole. One of 50,000 plain ASCII letters is cut
  // to its first 20,000, and `bytes` still says 50,000.
  if (message.role !== 'tool' || bytes <= LISTED_OUTPUT) return message;
  return {
    ...message,
    content: message.content.slice(0, LISTED_OUTPUT),
    ruvo_output: { truncated: true, bytes },
  };
}

/** The user's message from which a chat begins again. */
async function messageIn(c: Call, chat: Chat): Promise<StoredMessage> {
  const { message_id } = await readBody(c, z.object({ message_id: z.union([z.int(), z.string()]) }));
  // Checked only after the body has been read, since a run could begin during that wait.
  refuseDuringRun(chat);
  // The id may come as a number or as text; compared as strings, 7 and "7" find the same message.
  const message = chat.messages.find(({ id }) => String(id) === String(message_id));
  if (message?.role !== 'user') throw new Refusal(409, 'not_rewindable', 'That message can’t be changed.');
  return message;
}
