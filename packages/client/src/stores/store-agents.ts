// How a store's coding agents and their tasks are told.

import { AGENT_TOKEN_PREFIX_LEN } from '@ruvo/protocol/stores/coding-agents';
import {
  AGENT_LABELS,
  type AgentCommands,
  AgentKind,
  type CodingAgent,
  type CodingTask,
} from '@ruvo/protocol/stores/store-records';
import { fill } from '@ruvo/protocol/values/fill';
import { ago } from '../organization/ages';
import { msOf } from './store-approvals';
import type { StoreTone } from './store-views';

/**
 * An agent without a `revokedAt`, or with an empty one, counts as active.
 */
export const activeAgents = (agents: readonly CodingAgent[], storeId: string) =>
  agents.filter((agent) => agent.storeId === storeId && !agent.revokedAt);

/**
 * Gives a row for each kind, in the order of the enum, even where the store has no such agent: the
 * count is then 0 and `connected` false, as `some` finds nothing in an empty list. With two active
 * agents of a kind, one of them connected, the row reads 2 and true.
 */
export const agentKindSummary = (agents: readonly CodingAgent[], storeId: string) =>
  AgentKind.options.map((kind) => {
    const own = activeAgents(agents, storeId).filter((agent) => agent.kind === kind);
    return {
      kind,
      label: AGENT_LABELS[kind],
      count: own.length,
      connected: own.some(({ connected }) => connected),
    };
  });

interface AgentView {
  dot: StoreTone;
  text: string;
  seen: string;
  revoked: boolean;
  title: string;
}

/**
 * `now` and `say` can be passed in, so that the text can be fixed to a moment and worded by the
 * caller. A label of nothing but spaces gives way to the name of the kind.
 */
export function agentView(agent: CodingAgent, now = Date.now(), say = fill): AgentView {
  const { label, kind, revokedAt, connected, lastSeenAt, lastToolName: tool } = agent;
  const time = ago(lastSeenAt, now, say);
  const revoked = Boolean(revokedAt);
  return {
    ...presenceOf(revoked, connected, Boolean(lastSeenAt)),
    revoked,
    title: label.trim() || AGENT_LABELS[kind],
    seen: seenText(time, tool, say),
  };
}

/**
 * The order of the checks is the rule: a revoked agent reads as revoked even while it is still
 * marked connected. Whether it was ever seen matters only when neither holds.
 */
function presenceOf(revoked: boolean, connected: boolean, wasSeen: boolean): Pick<AgentView, 'dot' | 'text'> {
  if (revoked) return { dot: 'bad', text: 'Revoked' };
  if (connected) return { dot: 'ok', text: 'Connected' };
  return { dot: 'dim', text: wasSeen ? 'Offline' : 'Waiting for first use' };
}

/**
 * Without a time the tool isn't named either. Whole sentences are chosen instead of pieces being
 * joined, so `say` gets a complete template each time.
 */
function seenText(time: string, tool: string | null | undefined, say: typeof fill) {
  if (!time) return say('Not connected yet', {});
  return tool ? say('Last seen {time} ({tool})', { time, tool }) : say('Last seen {time}', { time });
}

/**
 * A fixed number of dots, so that the mask of a token longer than the prefix doesn't tell how long
 * it is.
 */
const HIDDEN = 16;

/** Its beginning tells one token from another. */
export const maskToken = (token: string) =>
  token.length > AGENT_TOKEN_PREFIX_LEN
    ? token.slice(0, AGENT_TOKEN_PREFIX_LEN) + '•'.repeat(HIDDEN)
    : '•'.repeat(token.length);

/**
 * A command may hold the token more than once, so each occurrence is replaced. An empty token
 * leaves the text as it is.
 */
export const maskCommand = (text: string, token: string) =>
  token ? text.replaceAll(token, maskToken(token)) : text;

/**
 * The order here is the order of the rows when no tool is preferred. `commandRows` looks up the
 * text by `id`, so each has to be a key of the commands.
 */
const COMMANDS: { id: keyof AgentCommands; label: string }[] = [
  { id: 'url', label: 'Server URL' },
  { id: 'env', label: 'Environment variable' },
  { id: 'claude_code', label: AGENT_LABELS.claude_code },
  { id: 'codex', label: AGENT_LABELS.codex },
];

/** What has to be entered, the preferred tool's line first. */
export const commandRows = (commands: AgentCommands, preferred: string | null = null) =>
  COMMANDS.map((row) => ({ ...row, text: commands[row.id] })).sort(
    (a, b) => Number(b.id === preferred) - Number(a.id === preferred),
  );

/**
 * The `Record` type makes the compiler ask for an entry for each status the protocol knows.
 */
const STATUSES: Record<CodingTask['status'], { statusLabel: string; tone: StoreTone }> = {
  queued: { statusLabel: 'Waiting for an agent', tone: 'dim' },
  claimed: { statusLabel: 'Working', tone: 'accent' },
  done: { statusLabel: 'Done', tone: 'ok' },
  failed: { statusLabel: 'Failed', tone: 'bad' },
  cancelled: { statusLabel: 'Cancelled', tone: 'dim' },
};

const isOpen = ({ status }: CodingTask) => status === 'queued' || status === 'claimed';

/**
 * The agent is the one that claimed the task, else the kind asked for, else any. A claimer with an
 * empty label is passed over in the same way.
 */
export function taskView(task: CodingTask, now = Date.now(), say = fill) {
  const { status, claimedBy, preferredKind, createdAt } = task;
  return {
    ...STATUSES[status],
    open: isOpen(task),
    canCancel: isOpen(task),
    line: lineOf(task, say),
    when: ago(createdAt, now, say),
    agent: claimedBy?.label || (preferredKind ? AGENT_LABELS[preferredKind] : say('Any connected agent', {})),
  };
}

/**
 * The outcome of a failed or finished task goes before its progress, so a failed one shows its
 * error even if steps were told earlier. While a task is worked on, the latest step is shown; an
 * empty progress list gives undefined and falls through to the claimer.
 */
function lineOf({ status, error, result, progress, claimedBy }: CodingTask, say: typeof fill): string {
  if (status === 'failed') return error || say('Failed', {});
  if (status === 'done') return result || say('Finished', {});
  const latest = progress.at(-1)?.text;
  if (latest) return latest;
  return claimedBy ? say('{agent} is on it', { agent: claimedBy.label }) : say('Queued', {});
}

/** What is still worked on comes first, then the newest. */
export const tasksFor = (tasks: readonly CodingTask[], storeId: string) =>
  tasks
    .filter((task) => task.storeId === storeId)
    .sort((a, b) => Number(isOpen(b)) - Number(isOpen(a)) || msOf(b.createdAt) - msOf(a.createdAt));
