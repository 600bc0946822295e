// The runs of a chat as streams of events: sends a message and reads the reply, or follows a run that is going on.

import { numberOf, recordOf } from '@ruvo/protocol/values/json-record';
import { abortError } from '../calls/abort-error';
import { isRefusal, nonsense, StreamStalledError } from '../calls/errors';
import { qs } from '../calls/query-string';
import { path, post } from '../calls/request-options';
import type { ApiRequest, ClientOptions, RequestOptions } from '../client-options';
import { type Clock, every } from '../clock';
import { KNOW } from '../constants';
import { abortableSleep } from '../streams/abortable-sleep';
import type { KickSource } from '../streams/browser-kicks';
import { resilientSse } from '../streams/resilient-stream';
import { readSse, type SseEvent } from '../streams/sse';
import { type ChatEvent, lostRunEvent, toChatEvent } from './chat-events';
import { withRunActive } from './run-active';
import { RunWatch } from './run-watch';
import type { LiveOrigin } from './session-rows';

/** The longest silence of a reply that the server has begun. */
export const CHAT_IDLE_MS = 90_000;
/** After this much silence the server is asked whether the followed run still exists. */
export const ATTACH_IDLE_MS = 20_000;
/** How long a fresh connection may take to deliver the end of a run that is gone. */
export const ATTACH_GRACE_MS = 1500;
export const ATTACH_RECONNECT_MIN_MS = 250;
export const ATTACH_RECONNECT_MAX_MS = 5000;

/** What the server says of a chat's runs. */
export interface SessionState {
  activeRunId?: string | null;
  runState?: string;
  /** The numbers of the chat's last event and of the active run's first one. */
  lastSeq?: number;
  runStartSeq?: number | null;
  /** Each a `ChatApproval`, or a request as the run's stream sends it. */
  pendingApprovals?: unknown[];
  /** The last run was cut off. */
  interrupted?: boolean;
  interruptedReason?: string;
  origin?: LiveOrigin;
  /** The message that began the active run. */
  userMessage?: { content?: unknown; timestamp?: unknown };
}

export interface ChatOptions {
  /** A reply that is silent for this long fails; 0 allows any silence. */
  idleMs?: number;
  /** A message sent twice with one key arrives once. */
  idempotencyKey?: string;
  /** The server has the message. A call without this fails. */
  onAccepted?: () => void;
}

export interface AttachOptions {
  /** Wants the events after this number. */
  after?: number;
  signal?: AbortSignal;
  /** If this run is gone and its end never arrived, an event reports it as lost. */
  watchRun?: string;
  idleMs?: number;
  graceMs?: number;
  kicks?: KickSource | null;
  silenceMs?: number;
}

interface MessageExtras {
  /** Ids of stored files. */
  attachments?: string[];
  metadata?: Record<string, unknown>;
}

interface StreamCalls extends Pick<ClientOptions, 'kicks' | 'random'> {
  edge: ApiRequest;
  openStream(path: string, options?: RequestOptions): Promise<Response>;
  clock: Clock;
}

export const chatStreams = ({ edge, openStream, clock, kicks, random }: StreamCalls) => ({
  /** Sends a message and reads the run that answers it, until the reply ends or the signal aborts. */
  async chat(
    id: string,
    message: string,
    onEvent: (event: ChatEvent) => void,
    signal?: AbortSignal,
    attachments?: string[],
    metadata?: Record<string, unknown>,
    { idleMs = CHAT_IDLE_MS, idempotencyKey, onAccepted }: ChatOptions = {},
  ): Promise<void> {
    const call = new AbortController();
    const abort = () => call.abort();
    // The watch begins with the server's answer: until then no silence is too long.
    let lastSignOfLife = Number.POSITIVE_INFINITY;
    let stalled = false;
    let accepted = false;
    // Anybody can answer with a success, such as a hotel's network with its page: only the reply itself tells.
    const accept = () => {
      if (!accepted) onAccepted?.();
      accepted = true;
    };
    const alive = () => {
      lastSignOfLife = clock.elapsed();
    };
    const watch = () => {
      if (clock.elapsed() - lastSignOfLife < idleMs) return;
      stalled = true;
      abort();
    };

    if (signal?.aborted) abort();
    signal?.addEventListener('abort', abort);
    const stopWatching = idleMs > 0 ? every(clock, Math.max(5, idleMs / 5), watch) : null;
    try {
      const response = await openStream(path`/u/api/sessions/${id}/chat/stream`, {
        ...post(messageBody(message, { attachments, metadata })),
        headers: idempotencyKey ? { 'idempotency-key': idempotencyKey } : {},
        signal: call.signal,
      }).catch(failWithRunActive);
      alive();
      const hear = (event: SseEvent) => {
        accept();
        onEvent(toChatEvent(event));
      };
      await readSse(response, hear, call.signal, alive, accept);
    } finally {
      stopWatching?.();
      signal?.removeEventListener('abort', abort);
    }
    if (stalled && !signal?.aborted) throw new StreamStalledError();
    if (!accepted) throw signal?.aborted ? abortError('Nobody waits for the reply any more.') : nonsense();
  },

  /**
   * Follows the chat's events across broken connections, each event once and in order. It doesn't end with a run: the
   * caller aborts it. By itself it ends only when the watched run is lost, and it fails when access is refused.
   */
  async attach(id: string, onEvent: (event: ChatEvent) => void, options: AttachOptions = {}): Promise<void> {
    const { signal = new AbortController().signal, watchRun, silenceMs } = options;
    const watch = watchRun
      ? new RunWatch({
          runId: watchRun,
          isGone: () => this.runGone(id, watchRun),
          idleMs: options.idleMs ?? ATTACH_IDLE_MS,
          graceMs: options.graceMs ?? ATTACH_GRACE_MS,
          clock,
        })
      : null;
    let seen = Math.max(0, options.after || 0);

    await resilientSse({
      signal,
      clock,
      random,
      kicks: options.kicks === undefined ? kicks : options.kicks,
      silenceMs: silenceMs || undefined,
      minMs: ATTACH_RECONNECT_MIN_MS,
      maxMs: ATTACH_RECONNECT_MAX_MS,
      trackIds: false,
      fatal: (error) => isRefusal(error, 401, 403, 404, 405),
      after: (outcome) => watch?.disconnected(outcome),
      open: async (connection) => {
        watch?.connecting(connection);
        const response = await openStream(
          KNOW + path`/sessions/${id}/stream` + qs({ after: seen || undefined }),
          { headers: seen ? { 'last-event-id': String(seen) } : {}, signal: connection.signal },
        );
        watch?.connected();
        return response;
      },
      onEvent: (sse, connection) => {
        if (sse.event === 'stream.interrupted') return connection.reconnect();
        const event = toChatEvent(sse);
        const seq = sequenceOf(sse, event);
        if (seq !== undefined) {
          if (seq <= seen) return;
          seen = seq;
          event.seq = seq;
        }
        watch?.heard(event);
        onEvent(event);
      },
    }).finally(() => watch?.stop());
    if (watchRun && watch?.lost && !signal.aborted) onEvent(lostRunEvent(watchRun));
  },

  sessionState(id: string): Promise<SessionState> {
    return edge(KNOW + path`/sessions/${id}/state`);
  },

  /** Whether the server no longer counts the run as active; a state that can't be read says nothing. */
  async runGone(id: string, runId: string): Promise<boolean> {
    try {
      return (await this.sessionState(id)).activeRunId !== runId;
    } catch {
      return false;
    }
  },

  /** Delivers a message without reading a reply. */
  sendMessage(id: string, message: string, extras: MessageExtras = {}): Promise<unknown> {
    const body = messageBody(message, extras);
    return edge(KNOW + path`/sessions/${id}/messages`, post(body)).catch(failWithRunActive);
  },

  /** Continues an interrupted run. */
  resumeSession(id: string): Promise<{ runId?: string }> {
    return edge<{ runId?: string }>(KNOW + path`/sessions/${id}/resume`, post()).catch(failWithRunActive);
  },
});

const messageBody = (message: string, { attachments = [], metadata = {} }: MessageExtras) => ({
  message,
  ...(attachments.length > 0 && { attachments }),
  ...(Object.keys(metadata).length > 0 && { metadata }),
});

function failWithRunActive(error: unknown): never {
  throw withRunActive(error);
}

/** An event without a number is never taken for a repetition. */
function sequenceOf(sse: SseEvent, event: ChatEvent): number | undefined {
  return numberOf(sse.id) ?? numberOf(recordOf(event.raw).seq);
}

/**
 * The event number after which to follow a run: the one before its start, if the state tells where that is, else the
 * latest. 0, for everything the server has kept, when the state doesn't know the run.
 */
export function followCursor(state: SessionState | null, runId: string): number {
  if (state?.activeRunId !== runId || state.runStartSeq === undefined) return 0;
  const start = state.runStartSeq ?? 0;
  return start > 0 ? start - 1 : Math.max(0, state.lastSeq ?? 0);
}

/**
 * Waits until none of these runs is the chat's active one any more: a new message would be refused while a run is
 * still ending. Returns how often it asked, and never fails.
 */
export async function waitRunsEnded(
  activeRunId: () => Promise<string | null | undefined>,
  runIds: ReadonlySet<string>,
  maxMs = 10_000,
  stepMs = 250,
  wait: (ms: number) => Promise<unknown> = abortableSleep,
): Promise<number> {
  let polls = 0;
  for (let waited = 0; runIds.size > 0 && waited <= maxMs; waited += stepMs) {
    polls++;
    const active = await activeRunId().catch(() => null);
    if (!active || !runIds.has(active)) break;
    await wait(stepMs);
  }
  return polls;
}
