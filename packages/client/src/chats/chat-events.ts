// One event of a chat's run, as the transcript, the chat engine and the helper teams read it.

import type { ApprovalWhat } from '@ruvo/protocol/approvals/approval-what';
import { type ApprovalChoice, shapeApprovalRequest } from '@ruvo/protocol/approvals/approvals';
import {
  isRecord,
  isText,
  type JsonRecord,
  listOf,
  parseJson,
  printed,
  recordOf,
} from '@ruvo/protocol/values/json-record';
import type { OstrelApiError } from '../calls/errors';
import type { SseEvent } from '../streams/sse';

export interface ChatEvent {
  type: string;
  /** The payload: parsed JSON, or the text itself when it is none. */
  raw: unknown;
  /** The event's number within its chat, on followed streams. */
  seq?: number;
  /** assistant.delta */
  delta?: string;
  /** assistant.commentary */
  text?: string;
  /** approval.request */
  approval?: ChatApproval;
  /** approval.responded */
  runId?: string;
  requestId?: string | null;
  choice?: ApprovalChoice | null;
  /** tool.started, tool.completed, tool.failed */
  name?: string;
}

export interface ChatApproval {
  runId: string;
  requestId: string | null;
  command: string;
  description: string;
  choices: ApprovalChoice[];
  sensitive?: boolean;
  kind?: string;
  /** The answer is confirmed by pressing and holding. */
  hold?: true;
  /** Sent back with the answer. */
  generation?: number;
  autoKey?: string;
  askKey?: string;
  what?: ApprovalWhat;
  helper?: ApprovalHelper;
  /** The action goes past the chat's spend limit. */
  overLimit?: true;
  /** Where the server told a price that can be read. */
  cost?: ApprovalCost;
  /** Only where the chat's stored state told it: how many tool calls of the turn had begun by then. */
  after?: { tools: number };
}

/** What an action costs, from `low` to `high`, and what the chat has spent so far. */
export interface ApprovalCost {
  low: number;
  high: number;
  /** Such as "credits". */
  unit: string;
  spent: number;
  /** Null when the chat has no spend limit. */
  limit: number | null;
  /** The action goes past the limit. */
  over: boolean;
}

/** The helper of a team that asks. */
export interface ApprovalHelper {
  runId: string;
  memberId: string;
  goal: string;
  node: string | null;
  childSessionId: string | null;
}

/** An approval card read back from a chat's history. */
export interface StoredApproval {
  approval: ChatApproval;
  /** Epoch milliseconds. */
  at: number;
  expired: boolean;
  answer: { choice: string; via: string | null; afterS: number | null } | null;
}

/** When not ok, `answered` is the answer that came first. Without it the approval has expired. */
export type ApprovalResult =
  | { ok: true }
  | { ok: false; answered?: { choice: ApprovalChoice; via?: 'timer' | 'auto'; afterS?: number } };

const CHOICES: readonly unknown[] = ['once', 'session', 'always', 'deny'] satisfies ApprovalChoice[];
const isChoice = (value: unknown): value is ApprovalChoice => CHOICES.includes(value);

const TERMINAL_EVENTS = new Set(['run.completed', 'run.failed', 'run.cancelled']);

export function toChatEvent(event: SseEvent): ChatEvent {
  const value = parseJson(event.data);
  const raw = value === undefined ? event.data : value;
  const payload = recordOf(raw);
  const type = event.event === 'message' ? printed(payload.type ?? payload.event ?? 'message') : event.event;
  return chatEvent(type, raw, payload);
}

function chatEvent(type: string, raw: unknown, payload: JsonRecord): ChatEvent {
  switch (type) {
    case 'assistant.delta':
      return { type, raw, delta: printed(payload.delta ?? payload.text ?? payload.content) };
    case 'assistant.commentary':
      return { type, raw, text: printed(payload.text) };
    case 'tool.started':
    case 'tool.completed':
    case 'tool.failed':
      return { type, raw, name: printed(payload.tool_name ?? payload.name ?? payload.tool ?? 'tool') };
    case 'approval.request':
      return { type, raw, approval: chatApproval(payload) };
    case 'approval.responded':
      return {
        type,
        raw,
        runId: printed(payload.run_id),
        requestId: isText(payload.request_id) ? payload.request_id : null,
        choice: isChoice(payload.choice) ? payload.choice : null,
      };
    case 'error':
      return { type: 'run.failed', raw: failure(payload) };
    default:
      return { type, raw };
  }
}

/** A stream that breaks off with an error has failed its run. */
const failure = (payload: JsonRecord) => ({
  ...payload,
  code: typeof payload.code === 'string' ? payload.code : 'agent_error',
  error: printed(recordOf(payload.error).message ?? payload.error ?? payload.message),
});

function chatApproval(payload: JsonRecord): ChatApproval {
  const shaped = shapeApprovalRequest(payload);
  const cost = costOf(recordOf(payload.cost));
  // Not everything in it has been checked.
  const request: JsonRecord = shaped;
  const choices = listOf(request.choices).filter(isChoice);
  const description = printed(request.description);
  return {
    runId: printed(request.run_id),
    requestId: typeof request.request_id === 'string' ? request.request_id : null,
    command: printed(request.command),
    description: request.swarm ? stripHelperLabel(description) : description,
    choices: choices.length > 0 ? choices : ['once', 'deny'],
    ...(typeof request.sensitive === 'boolean' && { sensitive: request.sensitive }),
    ...(isText(request.kind) && { kind: request.kind }),
    ...(request.hold === true && { hold: true }),
    ...(typeof request.execution_generation === 'number' && { generation: request.execution_generation }),
    ...(typeof request.auto_key === 'string' && { autoKey: request.auto_key }),
    ...(typeof request.ask_key === 'string' && { askKey: request.ask_key }),
    ...(shaped.what && { what: shaped.what }),
    ...helperOf(request.swarm),
    ...approvalOverLimitOf(payload.cost),
    ...(cost && { cost }),
  };
}

export function helperOf(swarm: unknown): { helper?: ApprovalHelper } {
  const { run_id, member_id, goal, node, child_session_id } = recordOf(swarm);
  if (!isText(member_id) && !isText(goal)) return {};
  return {
    helper: {
      runId: isText(run_id) ? run_id : '',
      memberId: isText(member_id) ? member_id : '',
      goal: isText(goal) ? goal : '',
      node: isText(node) ? node : null,
      childSessionId: isText(child_session_id) ? child_session_id : null,
    },
  };
}

export const approvalOverLimitOf = (cost: unknown): { overLimit?: true } =>
  recordOf(cost).over === true ? { overLimit: true } : {};

/** Removes the label that names the helper, such as "Helper “Ann” on Studio: ". */
export const stripHelperLabel = (text: string) => text.replace(/^Helper “[^”]*”(?: on [^:]+)?:\s*/u, '');

export const approvalOf = (event: ChatEvent): ChatApproval | null =>
  event.type === 'approval.request' ? (event.approval ?? null) : null;

/** An open approval of a chat's state. */
export const pendingApprovalEvent = (stored: unknown): ChatEvent => ({
  type: 'approval.request',
  raw: stored ?? {},
  approval: keptApproval(recordOf(stored)),
});

/** What a server's list of open approvals holds. */
export const approvalsIn = (stored: unknown): ChatApproval[] =>
  listOf(stored).map((one) => keptApproval(recordOf(one)));

/** An approval that the server kept, either as the run stream sent it or in the client's own form. */
function keptApproval(kept: JsonRecord): ChatApproval {
  const { tools } = recordOf(kept.after);
  return {
    ...chatApproval(typeof kept.runId === 'string' ? requestOf(kept) : kept),
    ...(isCount(tools) && { after: { tools } }),
  };
}

/** The request behind an approval in the client's own form, so that it is checked and shaped like any other. */
function requestOf({
  runId,
  requestId,
  generation,
  autoKey,
  askKey,
  helper,
  overLimit,
  cost,
  ...same
}: JsonRecord) {
  return {
    ...same,
    run_id: runId,
    request_id: requestId,
    execution_generation: generation,
    auto_key: autoKey,
    ask_key: askKey,
    ...(isRecord(helper) && { swarm: swarmOf(recordOf(helper)) }),
    cost: { ...recordOf(cost), ...(overLimit === true && { over: true }) },
  };
}

const swarmOf = ({ runId, memberId, childSessionId, ...same }: JsonRecord) => ({
  ...same,
  run_id: runId,
  member_id: memberId,
  child_session_id: childSessionId,
});

const isCount = (value: unknown): value is number => typeof value === 'number' && value >= 0;

function costOf({ low, high, unit, spent, limit, over }: JsonRecord): ApprovalCost | null {
  if (!isCount(low) || !isCount(high) || !isCount(spent) || !isText(unit)) return null;
  return { low, high, unit, spent, limit: isCount(limit) ? limit : null, over: over === true };
}

/** Steering text that the run ended without reading. */
export function pendingSteerOf({ type, raw }: ChatEvent): string | null {
  if (!TERMINAL_EVENTS.has(type) && type !== 'run.backgrounded') return null;
  const steer = recordOf(raw).pending_steer;
  return (typeof steer === 'string' && steer.trim()) || null;
}

export const isTerminalEvent = (type: string) => TERMINAL_EVENTS.has(type);

export function eventRunId(raw: unknown): string | null {
  const runId = recordOf(raw).run_id;
  return isText(runId) ? runId : null;
}

/** Whether the event ends that run. An event that names no run speaks of the one being watched. */
export function isTerminalFor({ type, raw }: ChatEvent, runId: string): boolean {
  return isTerminalEvent(type) && (eventRunId(raw) ?? runId) === runId;
}

export const lostRunEvent = (runId: string): ChatEvent => ({
  type: 'run.failed',
  raw: {
    run_id: runId,
    code: 'run_lost',
    error: 'Ruvo lost track of this run. Try again.',
    retryable: true,
  },
});

export const storedApprovals = (cards: unknown): StoredApproval[] => listOf(cards).flatMap(storedApproval);

function storedApproval(entry: unknown): StoredApproval[] {
  const { card, at, expired, answer } = recordOf(entry);
  if (!isRecord(card) || typeof at !== 'number' || !Number.isFinite(at)) return [];
  const approval = keptApproval(card);
  if (!approval.requestId) return [];
  return [
    {
      approval,
      at: at < 1_000_000_000_000 ? at * 1000 : at,
      expired: expired === true,
      answer: isRecord(answer) ? storedAnswer(answer) : null,
    },
  ];
}

const storedAnswer = ({ choice, via, after_s }: JsonRecord) => ({
  choice: printed(choice),
  via: typeof via === 'string' ? via : null,
  afterS: typeof after_s === 'number' ? after_s : null,
});

/** Why the server refused an answer to an approval: another one came first, or the approval has expired. */
export function approvalRefusal(error: OstrelApiError): ApprovalResult {
  const { choice, via, after_s } = recordOf(error.details);
  if (error.code !== 'already_answered' || !isChoice(choice)) return { ok: false };
  return {
    ok: false,
    answered: {
      choice,
      ...((via === 'timer' || via === 'auto') && { via }),
      ...(typeof after_s === 'number' && { afterS: after_s }),
    },
  };
}
