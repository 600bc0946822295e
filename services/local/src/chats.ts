// The chat lists, and what can be done to a chat as a whole.

import { SessionOrigin } from '@ruvo/protocol/account/account-events';
import { z } from 'zod';
import type { App, Call } from './app';
import { Chat, chatsOf } from './chat';
import { chatIn } from './chat-in';
import { announceChat, controlRow, instanceRow } from './chat-rows';
import { readBody } from './read-body';
import { Refusal } from './refusal';
import { allTeams } from './team-run';
import type { Account } from './world';

const Title = z.string().trim().min(1).max(200);

export function chats(app: App) {
  app.get('/v1/sessions', (c) => {
    const { device, workspace } = c.req.query();
    // The filters run before the list is cut to the limit, so the limit counts matching chats and
    // not chats looked at.
    const listed = open(c.var.account)
      .map(controlRow)
      .filter((row) => !device || row.devices.some(({ id }) => id === device))
      .filter((row) => !workspace || row.workspace?.id === workspace);
    // These ids come from the whole account, archived chats included, and neither the filters nor
    // the limit apply to them.
    const background = newest(c.var.account).filter((chat) => chat.background);
    return c.json({ sessions: listed.slice(0, limitIn(c)), background: background.map(({ id }) => id) });
  });

  app.get('/u/api/sessions', (c) => c.json(open(c.var.account).slice(0, limitIn(c)).map(instanceRow)));

  app.get('/u/ostrel-cloud/sessions/archived', (c) => {
    const archived = newest(c.var.account).filter((chat) => chat.archived);
    return c.json({ sessions: archived.map(instanceRow) });
  });

  app.get('/u/api/sessions/search', (c) => {
    const query = c.req.query('q')?.trim() ?? '';
    // Archived chats can still be found; those in the background can't.
    const seen = newest(c.var.account).filter((chat) => !chat.background);
    // An empty query has to be caught here, because indexOf finds empty text at 0 and so nearly
    // every chat would be a hit.
    const results = query ? seen.flatMap((chat) => hitsIn(chat, query)) : [];
    return c.json({ results: results.slice(0, limitIn(c)) });
  });

  app.get('/v1/needs-you', (c) => {
    const asks = allTeams(c.var.account).flatMap((team) => team.asks);
    // A chat needs its user for either of two reasons: its own run waits for an approval, or a
    // team has an ask that names it. The set joins the two, so a chat with several asks is counted
    // once.
    const isAsking = new Set(asks.map(({ session_id }) => session_id));
    const waiting = newest(c.var.account).filter(
      ({ id, runState }) => runState === 'waiting_for_approval' || isAsking.has(id),
    );
    return c.json({ chats: waiting.map(({ id }) => id), count: waiting.length });
  });

  app.post('/u/api/sessions', async (c) => {
    const { account } = c.var;
    const { title } = await readBody(c, z.object({ title: Title.optional() }));
    // A chat may start without a title; its first stored message then names it.
    if (title) refuseTaken(account, title);
    const chat = new Chat(account, title ?? null);
    announceChat(chat);
    return c.json({ session: instanceRow(chat) });
  });

  app.get('/u/api/sessions/:id', (c) => c.json({ session: instanceRow(chatIn(c)) }));

  app.patch('/u/api/sessions/:id', async (c) => {
    const chat = chatIn(c);
    const record = z.object({ title: Title, pinned: z.boolean(), archived: z.boolean() }).partial();
    const patch = await readBody(c, record);
    // A chat's own title sent again must pass, as refuseTaken() would find this very chat and
    // refuse it. An empty title can't arrive here, since `Title` asks for at least one character
    // after trimming.
    if (patch.title && patch.title !== chat.title) refuseTaken(chat.account, patch.title);
    Object.assign(chat, patch);
    announceChat(chat);
    return c.json({ session: instanceRow(chat) });
  });

  app.delete('/u/api/sessions/:id', (c) => {
    const chat = chatIn(c);
    // A run that is still going is cut while the chat is in the map, so that it doesn't work on
    // for a chat that is gone.
    chat.run?.cut({ state: 'lost' });
    chatsOf(chat.account).delete(chat.id);
    chat.account.announce('session.deleted', { sessionId: chat.id });
    return c.body(null, 204);
  });

  app.put('/u/ostrel-cloud/sessions/:id/meta', async (c) => {
    const chat = chatIn(c);
    const { origin } = await readBody(c, z.object({ origin: SessionOrigin }));
    chat.origin = origin;
    announceChat(chat);
    return c.json({ origin });
  });
}

/**
 * Sorts a fresh array, so the map keeps its own order.
 */
const newest = (account: Account) =>
  [...chatsOf(account).values()].sort((a, b) => b.lastActive - a.lastActive);

const open = (account: Account) => newest(account).filter(({ archived }) => !archived);

/**
 * Zero, like a missing limit or one that is not a number, gives 50.
 */
const limitIn = (c: Call) => Number(c.req.query('limit')) || 50;

/**
 * Compares with every chat of the account, archived and background ones too. Upper and lower case
 * make different titles.
 */
function refuseTaken(account: Account, title: string) {
  if (newest(account).some((chat) => chat.title === title)) {
    throw new Refusal(409, 'conflict', 'Another chat already has that name.');
  }
}

const SNIPPET_MARGIN = 60;

/** The chat's newest message that holds the query, with the query marked in its snippet. */
function hitsIn(chat: Chat, query: string) {
  const at = ({ content }: { content: string }) => content.toLowerCase().indexOf(query.toLowerCase());
  const hit = chat.messages.findLast((message) => message.role !== 'tool' && at(message) >= 0);
  if (!hit) return [];
  // Searching "may" in "Your stay in May" gives start 13 and end 16, and the snippet "Your stay in
  // >>>May<<<", with the letters as they were written. Up to 60 characters are kept on either
  // side; only a cut at the end is marked with an ellipsis.
  const start = at(hit);
  const end = start + query.length;
  const before = hit.content.slice(Math.max(0, start - SNIPPET_MARGIN), start);
  const rest = hit.content.slice(end);
  const after = rest.length > SNIPPET_MARGIN ? `${rest.slice(0, SNIPPET_MARGIN)}…` : rest;
  return [
    {
      session_id: chat.id,
      title: chat.title,
      snippet: `${before}>>>${hit.content.slice(start, end)}<<<${after}`,
      role: hit.role,
      last_active: chat.lastActive / 1000,
    },
  ];
}
