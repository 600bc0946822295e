// How a client brings messages to their chats. The open chat and the background both deliver this way.

import { isNotFound, OstrelApiError, transient } from '@ruvo/client/calls/errors';
import type { ChatEvent } from '@ruvo/client/chats/chat-events';
import { isRunning, type SessionRow } from '@ruvo/client/chats/session-rows';
import type { Clock } from '@ruvo/client/clock';
import { CLOUD_ORIGIN } from '@ruvo/client/constants';
import type { OstrelClient } from '@ruvo/client/ostrel-client';
import { abortableSleep } from '@ruvo/client/streams/abortable-sleep';
import { toMs } from '@ruvo/client/time-values';
import { steerArrived } from '@ruvo/client/transcript/steering';
import { readMessage } from '@ruvo/client/transcript/user-message';
import type { ModelTier } from '@ruvo/protocol/chats/model-tiers';
import { asksLess, normalizeReviewMode } from '@ruvo/protocol/safety/mode-order';
import type { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import { FRESH_MS } from '#/state/connection/sure';
import { type ThinkingLevel, withThinking } from './chat-metadata';
import type { Outbox } from './outbox';
import { type Delivery, ModeRefused, type Taken } from './outbox-delivery';
import { chatOf, type Opening, type OutboxEntry } from './outbox-rules';
import { titleFrom } from './title-from';

interface Reader {
  /** Ends the reading. The server's run goes on. */
  signal: AbortSignal;
  onEvent: (event: ChatEvent) => void;
  /** The server has the message. */
  onAccepted?: () => void;
}

export interface ChatCalls extends Pick<Delivery, 'createSession' | 'openSession' | 'wasRead'> {
  /** What was chosen for the chat, while the server may not know it. */
  untoldChoice(sessionId: string): Opening | undefined;
  /** Posts the message and reads the reply to its end. */
  post(sessionId: string, message: OutboxEntry, reader: Reader): Promise<void>;
}

interface World {
  client: Pick<
    OstrelClient,
    | 'approvalState'
    | 'chat'
    | 'createSession'
    | 'instanceSessions'
    | 'messages'
    | 'serverTime'
    | 'sessionState'
    | 'setSessionApprovalMode'
    | 'setSessionModel'
    | 'setSessionOrigin'
  >;
  clock: Clock;
  outbox: Pick<Outbox, 'all'>;
  /** Shows the new chat in the list. */
  upsertSession: (row: SessionRow) => void;
  thinking: () => Promise<ThinkingLevel>;
}

// A request that got lost on its way may never fail by itself.
const ANSWER_LIMIT_MS = 90_000;
/** What a run has read may come into the history a little after its end. */
const LATE_ROWS_MS = 5000;
/** A chat that was made a moment ago stands among the first. */
const LATEST = 20;
/** Servers tell the time by the second. */
const ROUNDING_MS = 2000;

export function chatCalls({ client, clock, outbox, upsertSession, thinking }: World): ChatCalls {
  /** By chat: what was chosen for it last, until the server knows it, and who is telling the server. */
  const choices = new Map<string, Opening>();
  const tellers = new Map<string, Promise<Taken>>();
  /** By chat: the mode that it may have got from here while the choice was open, and since when. */
  const sentModes = new Map<string, { mode: ReviewMode | null; at: number }>();
  /** The chats that messages got here. */
  const given = new Set<string>();

  /** One call after the other, until the server has the latest choice: a slow one must not undo a later one. */
  async function tellChoices(sessionId: string): Promise<Taken> {
    const taken = { mode: true, tier: true };
    const settle = () => {
      choices.delete(sessionId);
      sentModes.delete(sessionId);
    };
    try {
      for (let told: Opening | undefined; told !== choices.get(sessionId); ) {
        told = choices.get(sessionId);
        const { approvalMode, seenMode, modelTier } = told ?? {};
        taken.mode = approvalMode === undefined || (await tellMode(sessionId, approvalMode, seenMode));
        taken.tier = modelTier === undefined || (await tellTier(sessionId, modelTier));
      }
      settle();
      return taken;
    } catch (error) {
      if (!transient(error)) settle();
      throw error;
    } finally {
      tellers.delete(sessionId);
    }
  }

  /** Whoever has changed the chat's mode since wants no older choice to replace it by one that asks less. */
  async function isOutdated(sessionId: string, mode: ReviewMode | null, seen: ReviewMode): Promise<boolean> {
    const { mode: standard, effective } = await client.approvalState(sessionId);
    if (!asksLess(mode ?? standard, effective)) return false;
    const sent = sentModes.get(sessionId);
    // It never arrived, or was taken back since.
    if (sent?.mode === mode && clock.elapsed() - sent.at > FRESH_MS) return true;
    const known = [seen, sent && (sent.mode ?? standard)].map(normalizeReviewMode);
    return !known.includes(normalizeReviewMode(effective));
  }

  async function tellMode(sessionId: string, mode: ReviewMode | null, seen?: ReviewMode): Promise<boolean> {
    try {
      if (seen && mode !== 'manual' && (await isOutdated(sessionId, mode, seen))) return false;
      if (sentModes.get(sessionId)?.mode !== mode) sentModes.set(sessionId, { mode, at: clock.elapsed() });
      await client.setSessionApprovalMode(sessionId, mode);
      return true;
    } catch (error) {
      if (!isRefusedChoice(error)) throw error;
      const state = await client.approvalState(sessionId).catch(() => null);
      throw new ModeRefused(state?.effective);
    }
  }

  async function tellTier(sessionId: string, tier: ModelTier | null): Promise<boolean> {
    try {
      await client.setSessionModel(sessionId, tier);
      return true;
    } catch (error) {
      if (isRefusedChoice(error)) return false;
      throw error;
    }
  }

  /**
   * An earlier attempt may have made the chat, and its answer got lost or the app ended. Then it is there, and empty. One
   * that is older, or may be another message's, only has the same title.
   */
  async function findMade(message: OutboxEntry): Promise<SessionRow | undefined> {
    const { triedAt = clock.now() } = message;
    const [title] = titlesFor(message);
    const others = outbox.all().filter((other) => chatOf(other) !== chatOf(message));
    if (others.some((other) => !other.sessionId && other.triedAt && titlesFor(other)[0] === title)) return;
    const rows = await client.instanceSessions(LATEST);
    const since = client.serverTime.now() - (clock.now() - triedAt) - ROUNDING_MS;
    const isTaken = ({ id }: SessionRow) => given.has(id) || others.some(({ sessionId }) => sessionId === id);
    for (const row of rows) {
      if (row.title !== title || toMs(row.started_at) < since || isRunning(row) || isTaken(row)) continue;
      if ((await client.messages(row.id)).length === 0 && !given.has(row.id)) return row;
    }
  }

  return {
    async createSession(firstMessage) {
      const said = readMessage(firstMessage.text).text;
      const made = firstMessage.attempts > 1 ? await findMade(firstMessage) : undefined;
      const create = (title?: string) => client.createSession(title);
      const row = made ?? (await createWithTitle(create, titlesFor(firstMessage)));
      given.add(row.id);
      void client.setSessionOrigin(row.id, CLOUD_ORIGIN).catch(() => {});
      const title = row.title ?? titleFrom(said);
      upsertSession({ ...row, title, preview: said, last_active: clock.now() / 1000 });
      return row.id;
    },

    untoldChoice: (sessionId) => choices.get(sessionId),

    async openSession(sessionId, opening) {
      choices.set(sessionId, opening);
      const telling = tellers.get(sessionId) ?? Promise.resolve(sessionId).then(tellChoices);
      tellers.set(sessionId, telling);
      return telling;
    },

    async wasRead(sessionId, { text, steer }, others) {
      const { activeRunId } = await client.sessionState(sessionId);
      if (activeRunId) throw new OstrelApiError(409, 'run_active', 'The run may still read it.');
      await abortableSleep(LATE_ROWS_MS, undefined, clock);
      const rows = await client.messages(sessionId);
      return steerArrived(rows, { text, runAt: steer?.runAt }, others);
    },

    async post(sessionId, { id, text, files, metadata }, { signal, onEvent, onAccepted }) {
      const level = metadata?.thinking ?? (await thinking());
      const call = new AbortController();
      const abort = () => call.abort();
      if (signal.aborted) abort();
      signal.addEventListener('abort', abort);
      const endPatience = clock.after(ANSWER_LIMIT_MS, abort);
      const fileIds = files?.map((file) => file.id);
      const accepted = () => {
        endPatience();
        onAccepted?.();
      };
      try {
        await client.chat(
          sessionId,
          text,
          onEvent,
          call.signal,
          fileIds,
          { ...withThinking(metadata, level) },
          { idempotencyKey: id, onAccepted: accepted },
        );
      } catch (error) {
        throw call.signal.aborted && !signal.aborted
          ? new TypeError('The server did not answer in time.')
          : error;
      } finally {
        endPatience();
        signal.removeEventListener('abort', abort);
      }
    },
  };
}

/** Brings messages to chats that nobody looks at: the run goes on without a listener, and the next one can go out. */
export const postUnheard =
  (post: ChatCalls['post'], account: AbortSignal): Delivery['chat'] =>
  async (sessionId, message, onAnswer) => {
    const reading = new AbortController();
    const leave = () => reading.abort();
    const onAccepted = () => {
      onAnswer();
      leave();
    };
    account.addEventListener('abort', leave);
    try {
      await post(sessionId, message, { signal: reading.signal, onEvent() {}, onAccepted });
    } finally {
      account.removeEventListener('abort', leave);
    }
  };

/** The server has the chat, and doesn't let it have what was chosen. */
const isRefusedChoice = (error: unknown) =>
  error instanceof OstrelApiError && !transient(error) && !isNotFound(error);

/** What the chat may be called, best first. */
function titlesFor({ text, files, opening }: OutboxEntry): string[] {
  const title = opening?.title;
  if (title) return [title, `${title} 2`, `${title} 3`];
  return [titleFrom(readMessage(text).text || files?.[0]?.name || '')];
}

/** The title may be what the server refuses: without one it gives the chat a title of its own. */
async function createWithTitle(
  create: (title?: string) => Promise<SessionRow>,
  [title, ...others]: string[],
): Promise<SessionRow> {
  try {
    return await create(title);
  } catch (error) {
    const refused = error instanceof OstrelApiError && error.status < 500;
    if (title === undefined || !refused) throw error;
    return createWithTitle(create, others);
  }
}
