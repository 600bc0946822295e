// The records of a conversation: what the chat engine keeps, the thread draws and the server stores.

import type { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import type { ChatApproval } from '../chats/chat-events';
import type { StopReason } from './markers';
import type { ToolResult } from './tool-results';

export type TurnStatus = 'streaming' | 'done' | 'error' | 'stopped';

/** What the server says of a turn that it could not finish. */
export type TurnNotice = 'interrupted' | 'notRun' | 'partial' | 'automation';

/** Why the server itself ended a run. */
export type StopCause = 'signed_out' | 'app_quit' | 'app_restarted';

/**
 * One entry of a chat: a message, or everything that the assistant did and said in answer. Times are epoch
 * ms.
 */
export interface Turn {
  /** The id by which the screen knows the turn. It stays when the server gives the message an id of its own. */
  id: string;
  /** The server's id of the turn's first message, as soon as a reload has brought it. */
  storedId?: string;
  role: 'user' | 'assistant';
  text: string;
  /** The assistant's tool calls in the order in which they began. */
  steps: ToolStep[];
  status: TurnStatus;
  startedAt?: number;
  endedAt?: number;
  /** When the run began that was heard here, by the server's clock. */
  runAt?: number;
  /** When a stored user message was written. */
  sentAt?: number;
  attachments?: TurnAttachment[];
  /** The device that sent the message. */
  fromDevice?: string;
  /** The message is known from the run that answers it: its place in the history isn't. */
  told?: true;
  /** The message was for the run that went on. */
  steered?: true;
  /** The run that answers here was begun by the server itself. */
  unasked?: true;
  contextBefore?: ContextMark;
  /** The server has summarized the message away. */
  compacted?: true;
  notice?: TurnNotice;
  /** A later run picked the turn up again. */
  resumed?: true;
  error?: string;
  errorCode?: 'context_full';
  stopCause?: StopCause;
  stopReason?: StopReason;
  /** The model's reasoning. */
  thinking?: string;
  approvals?: TurnApproval[];
  /** Set by the chat engine on messages that wait to be sent. */
  delivery?: 'failed' | 'sending' | 'queued' | 'blocked';
  /** The approval mode under which the message can be sent, when the server refused the chosen one. */
  offeredMode?: ReviewMode;

  // What follows belongs to a run in progress and goes when it ends.
  /** Reasoning arrives now (true) or arrived earlier (false). */
  thinkingLive?: boolean;
  /** The server is summarizing the chat. */
  compacting?: boolean;
  /** The run's latest line about itself. */
  commentary?: string;
  /** The model's current message. */
  writing?: LiveMessage;
}

/** One message of the model while it arrives: a turn's text holds all of them. */
export interface LiveMessage {
  /** What sets it apart from the text before it. */
  gap: string;
  text: string;
  /** Whether it already stands at the end of the turn's text: not while it is only white space. */
  shown: boolean;
  /** What the server says that it is in full. */
  whole?: string;
  /** The message before it, which the server may tell in full only now, or once more. */
  before?: string;
}

/** The divider above a turn. The model knows what came before it only as a summary. */
export interface ContextMark {
  summary: string | null;
  /** The message continues an earlier chat. */
  continued?: boolean;
  /** The summary is shorter than usual. */
  fallback?: boolean;
}

export interface TurnAttachment {
  id: string;
  name: string;
  summary?: string;
  mime?: string;
  size?: number;
  /** The picture on this phone. */
  local?: string;
}

export interface ToolStep {
  id: string;
  name: string;
  args: Record<string, unknown> | null;
  /** The server's one line about the call. */
  preview: string | null;
  status: 'running' | 'done' | 'failed';
  startedAt?: number;
  endedAt: number | null;
  /** The length of the turn's text when the step began: its place in the reply. */
  textOffset: number;
  /** The server's id of the call; the calls of a batch share one. */
  callId?: string;
  error?: string;
  result?: ToolResult;
  /** A stop or an interruption cut the step short. */
  stopped?: true;
  /** It failed, but a later step of the assistant's browser succeeded. */
  recovered?: true;
  progress?: ToolProgress;
}

export interface ToolProgress {
  /** A whole number from 0 to 100. */
  percent: number | null;
  message: string | null;
}

export interface ApprovalState {
  /** "answered": nobody can tell how. */
  state: 'pending' | 'sending' | 'approved' | 'always' | 'denied' | 'expired' | 'auto' | 'timer' | 'answered';
  /** Allowed for the rest of the chat. */
  scope?: 'session';
  /** The countdown in seconds that allowed it. */
  timerAfter?: number;
}

export type TurnApproval = ChatApproval & ApprovalState;

/** A piece of an assistant turn in reading order. */
export type TurnPart =
  { kind: 'text'; key: string; text: string } | { kind: 'tools'; key: string; calls: ToolStep[] };

/** One stored message, in its server's field names. Fields of the type unknown are checked when they are read. */
export interface MessageRow {
  id?: string | number | null;
  session_id?: string;
  /** "user", "assistant" or "tool" */
  role?: string;
  /** A text, or a list of parts. */
  content?: unknown;
  tool_calls?: unknown;
  /** On tool rows: the call that this answers. */
  tool_call_id?: unknown;
  /** "hidden", "compaction", "steer" or "failed_turn" */
  display_kind?: string | null;
  /** "stop" when the model gave its answer. */
  finish_reason?: string | null;
  reasoning?: unknown;
  reasoning_content?: unknown;
  /** Seconds, milliseconds or an ISO date. */
  timestamp?: unknown;
  /** The device that sent a user message: `deviceId`. */
  ruvo_origin?: unknown;
  /** The summary that the server made at this point: `text`, `fallback`. */
  ruvo_summary?: unknown;
  ruvo_compacted?: unknown;
  /** Whether the stored output was cut, and its full size: `truncated`, `bytes`. */
  ruvo_output?: unknown;
}

/** The server's record of one run of a chat. */
export interface RunOutcome {
  /** "failed", "cancelled", "interrupted" or another */
  state: string;
  /** Who ended it: "send_now" for a stop that made way for a waiting message. */
  by?: string;
  error?: string;
  /** The message that began the run. */
  userText?: string;
  startedAt: number;
  endedAt?: number;
  /** The ids of the calls that the stop cut. */
  stoppedCalls?: string[];
  stoppedSteps?: StoppedCall[];
}

export interface StoppedCall {
  callId: string;
  name: string;
  args?: Record<string, unknown> | null;
  preview?: string | null;
  startedAt?: number;
}
