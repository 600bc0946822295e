// Messages to the assistant, the streams on which its runs are watched, and what can be done to a run.

import { z } from 'zod';
import type { App, Call } from './app';
import { approvalsOf } from './approvals';
import { type Chat, chatsOf } from './chat';
import { chatIn } from './chat-in';
import { approvalModeOf, modelOf } from './chat-settings';
import { eventStream } from './event-stream';
import { readBody } from './read-body';
import { Refusal } from './refusal';
import { type Play, Run } from './run';
import { resume } from './scenes/resume';
import { sceneFor } from './scenes/scenes';
import { withAttachments } from './stored-files';
import type { World } from './world';

/**
 * An empty `message` passes here, since `takeMessage` checks for emptiness only after the
 * attachments are worked in.
 */
const Message = z.object({
  message: z.string(),
  attachments: z.array(z.string()).default([]),
  metadata: z
    .looseObject({
      thinking: z.enum(['low', 'medium', 'high']).optional(),
      edu: z.record(z.string(), z.string()).optional(),
    })
    .optional(),
});

/**
 * Trimmed before it is measured, so blanks alone are refused and don't count towards the maximum.
 */
const Text = z.object({ text: z.string().trim().min(1).max(4000) });

export function runs(app: App, world: World) {
  const path = '/u/ostrel-cloud/sessions/:id';

  app.post('/u/api/sessions/:id/chat/stream', async (c) => {
    const { chat, startSeq, over } = await takeMessage(c, world);
    // `startSeq` is the number of the run's first event, and `after` takes the last one already
    // seen. If the chat stood at 41, the run starts at 42 and the stream asks for what follows 41.
    // It ends with the run or when the client leaves.
    return eventStream(c, (gone) => chat.events.after(startSeq - 1, AbortSignal.any([gone, over])));
  });

  app.post(`${path}/messages`, async (c) => c.json({ runId: (await takeMessage(c, world)).id }));

  app.get(`${path}/stream`, (c) => {
    const { events } = chatIn(c);
    // The header wins because a browser that reconnects sends it by itself, while the address
    // still holds the old `after`. With neither, the stream starts after 0.
    const after = Number(c.req.header('last-event-id') ?? c.req.query('after') ?? 0);
    return eventStream(c, (gone) => events.after(after, AbortSignal.any([gone, world.ended])));
  });

  app.get(`${path}/state`, (c) => c.json(stateOf(chatIn(c))));

  app.post(`${path}/resume`, (c) => {
    const chat = chatIn(c);
    refuseDuringRun(chat);
    // The constructor of `Run` clears `interrupted`, so one interruption can be resumed only once.
    if (!chat.interrupted) throw new Refusal(409, 'nothing_to_resume', 'There is nothing to continue.');
    const run = beginRun(world, chat, {
      text: '[RUVO RESUME] Continue where you were cut off.',
      play: resume,
    });
    return c.json({ runId: run.id });
  });

  app.post('/u/v1/runs/:runId/stop', (c) => {
    // This only signals the run. Its last event follows when the scene's current wait rejects,
    // which may be after this answer.
    activeRun(c).cut({ state: 'cancelled' });
    return c.json({ ok: true });
  });

  app.post('/u/v1/runs/:runId/steer', async (c) => {
    const { text } = await readBody(c, Text);
    const { id: runId, chat, steering } = activeRun(c);
    // The array is the run's own. `Reply` empties it before its next step, and what is still
    // unread at the end goes out as `pending_steer`.
    steering.push(text);
    chat.account.announce('session.steered', { sessionId: chat.id, runId, text });
    return c.json({ ok: true });
  });
}

interface NewMessage {
  text: string;
  /** The device that sent it. */
  deviceId?: string;
  /** Epoch milliseconds; in the past for seeded chats. */
  at?: number;
  /** What the assistant does about it; the text decides when nothing is given. */
  play?: Play;
}

/**
 * Doesn't check for a run that is going on; callers do that with `refuseDuringRun`. A second run
 * would take the first one's place in `chat.run` while both play on.
 */
export function beginRun(world: World, chat: Chat, { text, deviceId, at = Date.now(), play }: NewMessage) {
  const message = chat.store({
    role: 'user',
    content: text,
    timestamp: at / 1000,
    ...(deviceId && { ruvo_origin: { deviceId } }),
  });
  // The run starts at the message's time, so for a message from the past its clock skips waits
  // until it reaches the present.
  return new Run(world, chat, message, play ?? sceneFor(text), at);
}

/** Begins a run for the message. One that arrived before is refused as a duplicate, even while a run goes on. */
async function takeMessage(c: Call, world: World): Promise<Run> {
  const chat = chatIn(c);
  const { account, device } = c.var;
  const { message, attachments, metadata } = await readBody(c, Message);
  const text = withAttachments(account, message, attachments);
  if (!text.trim()) throw new Refusal(400, 'invalid', 'message: must not be empty');

  const key = c.req.header('idempotency-key') ?? null;
  // From here to the new run nothing is awaited, so two requests with the same key can't both find
  // it unknown.
  const known = key !== null && chat.keys.has(key);
  // Noted before the checks below, so that refused messages are on the list too, with the answer
  // they got.
  world.received.push({
    sessionId: chat.id,
    text: message,
    key,
    answer: known ? 'duplicate_message' : chat.run ? 'run_active' : 'accepted',
    mode: approvalModeOf(account, chat).effective,
    tier: modelOf(chat).choice,
    edu: metadata?.edu,
  });
  if (known) throw new Refusal(409, 'duplicate_message', 'This message was received already.');
  // Comes before the key is kept: a message refused because of a run can be sent again later with
  // the same key and isn't taken for a duplicate.
  refuseDuringRun(chat);
  if (key) chat.keys.add(key);
  return beginRun(world, chat, { text, deviceId: device.id });
}

export function refuseDuringRun({ run }: Chat) {
  if (!run) return;
  throw new Refusal(409, 'run_active', 'Ruvo is still working in this chat.', {
    details: { run_id: run.id },
  });
}

/**
 * Looks only through the caller's own chats. A run that has ended is no longer in `chat.run`, so
 * it gets the same 409 as an unknown id.
 */
function activeRun(c: Call): Run {
  const id = c.req.param('runId');
  const chat = [...chatsOf(c.var.account).values()].find(({ run }) => run?.id === id);
  if (!chat?.run) throw new Refusal(409, 'run_not_active', 'This run is not going on any more.');
  return chat.run;
}

/**
 * `lastSeq` is read together with the rest, so a client can pass it to the stream as `after` and
 * go on from this state.
 */
const stateOf = (chat: Chat) => ({
  activeRunId: chat.run?.id ?? null,
  runState: chat.runState,
  lastSeq: chat.events.lastSeq,
  runStartSeq: chat.run?.startSeq ?? null,
  pendingApprovals: approvalsOf(chat).flatMap(({ open, request }) => (open ? request : [])),
  interrupted: chat.interrupted !== null,
  interruptedReason: chat.interrupted,
  origin: chat.origin,
  userMessage: chat.run?.message ?? null,
});
