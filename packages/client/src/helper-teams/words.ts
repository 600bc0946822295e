// The words and limits that the helper-team service shares with its clients.

export const SWARM_RUN_STATUSES = ['running', 'waiting', 'done', 'failed', 'stopped', 'interrupted'] as const;
export const SWARM_MEMBER_STATUSES = ['queued', ...SWARM_RUN_STATUSES] as const;
/** Where members and runs end. */
export const TERMINAL_STATUSES = ['done', 'failed', 'stopped', 'interrupted'] as const;
/** "root" is the lead, the chat's own assistant: no helper. */
export const SWARM_MEMBER_KINDS = ['root', 'child', 'session', 'teammate'] as const;
export const SWARM_BOARD_STATUSES = ['todo', 'claimed', 'doing', 'blocked', 'done', 'failed'] as const;
export const BOARD_ORDER = ['doing', 'claimed', 'blocked', 'todo', 'done', 'failed'] as const;
export const SWARM_MESSAGE_KINDS = ['text', 'question', 'answer', 'steer', 'system'] as const;

export const SWARM_EVENT_TYPES = [
  'subagent.start',
  'subagent.tool',
  'subagent.tool_done',
  'subagent.text',
  'subagent.complete',
  'swarm.run',
  'swarm.board',
  'swarm.message',
  'swarm.screen',
  'swarm.notice',
] as const;
export const SWARM_APPROVAL_EVENT_TYPES = [
  'approval.request',
  'approval.responded',
  'approval.expired',
] as const;

export type RunStatus = (typeof SWARM_RUN_STATUSES)[number];
export type MemberStatus = (typeof SWARM_MEMBER_STATUSES)[number];
export type MemberKind = (typeof SWARM_MEMBER_KINDS)[number];
export type BoardStatus = (typeof SWARM_BOARD_STATUSES)[number];
export type MessageKind = (typeof SWARM_MESSAGE_KINDS)[number];

/** The member of the list that the value is. */
export const wordIn = <Word extends string>(words: readonly Word[], value: unknown): Word | undefined =>
  words.find((word) => word === value);

export const isSwarmEventType = (type: string) => wordIn(SWARM_EVENT_TYPES, type) !== undefined;
export const isSwarmApprovalEvent = (type: string) => wordIn(SWARM_APPROVAL_EVENT_TYPES, type) !== undefined;

/** Steps kept of a helper. */
export const STEP_KEEP = 40;
/** Characters kept of what a helper is writing. */
export const LIVE_TEXT_MAX = 8000;
/** For so long after its end, a reply's late pieces are ignored. */
export const LIVE_LATE_MS = 1000;
/** For so long, a snapshot that lacks a fresh ask may just be older. */
export const LIVE_ASK_GRACE_MS = 3000;
/** Ends of asks kept of a run. */
export const RESOLVED_KEEP = 50;
/** Notices kept, of a run and of a chat. */
export const NOTICE_KEEP = 20;
/** The same notice within this time is one. */
export const NOTICE_REPEAT_MS = 5000;
