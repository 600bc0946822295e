// What a chat knows of its helper teams. Nothing is ever changed in place: what is another object has changed, and what is
// the same object hasn't. Times are epoch milliseconds unless a member says otherwise. The service's own records keep its
// spelling.

import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import type { TeamChoice } from './team-choice';
import type { BoardStatus, MemberKind, MemberStatus, MessageKind, RunStatus } from './words';

export interface Swarm {
  runs: ReadonlyMap<string, SwarmRun>;
  /** Which helper has the screen of which computer. */
  screens: ReadonlyMap<string, SwarmScreen>;
  /** Those that name no run. */
  notices: readonly SwarmNotice[];
}

export interface SwarmRun {
  id: string;
  rootSessionId: string | null;
  title: string;
  status: RunStatus;
  createdAt: number | null;
  /** Set once the server has spoken of the run itself, and not only of its helpers. */
  updatedAt: number | null;
  finishedAt: number | null;
  budgetUsd: number | null;
  spentUsd: number;
  membersCount: number;
  /** The tool call that began it. */
  callId: string | null;
  choice: TeamChoice | null;
  members: ReadonlyMap<string, SwarmMember>;
  board: ReadonlyMap<string, SwarmBoardItem>;
  messages: readonly SwarmMessage[];
  notices: readonly SwarmNotice[];
  approvals: readonly SwarmAsk[];
  /** How recent asks ended. */
  resolved: ReadonlyMap<string, SwarmResolution>;
  /** Whether a snapshot of it has arrived. */
  loaded: boolean;
}

export interface SwarmMember {
  id: string;
  runId: string;
  kind: MemberKind;
  /** The helper that began this one; null when the lead did. */
  parentId: string | null;
  sessionId: string | null;
  goal: string;
  /** The computer that it works on. */
  node: string | null;
  status: MemberStatus;
  /** 0 for those that the lead began. */
  depth: number;
  model: string | null;
  startedAt: number | null;
  finishedAt: number | null;
  toolCount: number;
  costUsd: number;
  inputTokens: number;
  outputTokens: number;
  summary: string | null;
  result: unknown;
  resultRef: unknown;
  boardItem: string | null;
  tier: string | null;
  steps: readonly SwarmStep[];
  order: number;
  waitingOn: SwarmWaitingOn | null;
  /** The end of what it is writing. */
  liveText: string;
  livePos?: SwarmLivePos | null;
}

export interface SwarmStep {
  /** A tool, or a few words. */
  name: string;
  args: JsonRecord | null;
  preview: string | null;
  at: number;
  callId?: string;
  done?: true;
  isError?: boolean;
  result?: string | null;
  durationMs?: number | null;
  endAt?: number;
}

export interface SwarmWaitingOn {
  kind: string;
  detail: string | null;
  until: unknown;
}

/** Where `liveText` stands in the reply that it belongs to. */
export interface SwarmLivePos {
  /** Which of the helper's replies; null while it writes none. */
  gen: number | null;
  start: number;
  /** A later piece, while what belongs before it is missing. */
  tail: TextPiece | null;
  /** The last reply that has ended. */
  closed: number | null;
  closedAt: number;
  /** How many holes there have been. */
  gaps: number;
}

export interface TextPiece {
  at: number;
  text: string;
}

export interface SwarmScreen {
  node: string;
  holder: string;
  holder_goal: string | null;
  /** Epoch seconds. */
  since: unknown;
}

export interface SwarmNotice {
  level: 'info' | 'warn';
  text: string;
  at: number;
  runId: string | null;
}

export interface SwarmMessage {
  /** 0 and below until the server has given it one. */
  id: number;
  run_id?: string;
  from_id: string;
  /** A member, "user", "root", or "*" for everybody. */
  to_id: string;
  kind: MessageKind;
  body: string;
  ref: string | null;
  /** Epoch seconds. */
  created_at: unknown;
  /** A question that was read is settled. */
  read_at: unknown;
  reply_to: number | null;
  options?: string[];
  meta?: JsonRecord;
}

export interface SwarmBoardItem extends JsonRecord {
  id: string;
  status?: BoardStatus;
  owner?: unknown;
  version: number;
  deps: string[];
}

/** What a helper needs permission for. Snapshots may bring more. */
export interface SwarmAsk {
  request_id: string;
  command?: string;
  description?: string;
  member_id?: string;
  goal?: string;
  node?: string | null;
  swarm_run_id?: string;
  child_session_id?: string | null;
  /** From the lead down to the helper that asks. */
  path?: AskStation[];
  depth?: number;
  parent_id?: string | null;
  chat_run_id?: string | null;
  generation?: number | null;
  sensitive?: boolean;
  hold?: boolean;
  what?: unknown;
  timer_ends_at?: unknown;
  choices?: unknown[];
  pattern_key?: string;
  kind?: unknown;
  stale?: unknown;
  /** When this phone saw it first, and last. */
  at?: number;
  seenAt?: number;
  /** It came as news, not in a snapshot. */
  live?: true;
}

export interface AskStation {
  member_id: string;
  goal: string;
  node: string | null;
}

export interface SwarmResolution {
  /** "elsewhere" when nobody knows how it ended. */
  state: 'allowed' | 'denied' | 'answered' | 'expired' | 'elsewhere';
  choice?: string | null;
  via?: string | null;
  at: number;
}

export const emptySwarm = (): Swarm => ({ runs: new Map(), screens: new Map(), notices: [] });
