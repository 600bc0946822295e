// What screens show of a run, worked out from its records.

import { fill } from '@ruvo/protocol/values/fill';
import { describeTool, type ToolDescription } from '../transcript/tool-descriptions';
import { boardNumber } from './board';
import { helpersIn } from './change';
import { endsQuestion } from './messages';
import type { SwarmBoardItem, SwarmMember, SwarmMessage, SwarmRun, SwarmStep } from './records';
import { isMemberActive, isSwarmRunActive } from './statuses';
import { BOARD_ORDER, type BoardStatus, type RunStatus } from './words';

// Helpers

export interface MemberRow {
  member: SwarmMember;
  /** 1 for a helper that another one began. */
  indent: 0 | 1;
}

/** The helpers, each followed by those that it began. */
export function memberRows(run: SwarmRun): MemberRow[] {
  // Helpers of equal order go by start, an unknown one counting as 0, and then by id, so equal
  // records are listed the same way whatever order they arrive in.
  const helpers = helpersIn(run.members).sort(
    (a, b) => a.order - b.order || (a.startedAt ?? 0) - (b.startedAt ?? 0) || a.id.localeCompare(b.id),
  );
  const ids = new Set(helpers.map(({ id }) => id));
  // A parent counts only if it is another helper of this list. The lead, an unknown id or the
  // helper's own id give null, which puts the helper at the top.
  const parentOf = ({ id, parentId }: SwarmMember) =>
    parentId && parentId !== id && ids.has(parentId) ? parentId : null;
  const rows = new Map<string, MemberRow>();
  // Goes depth first: a helper's row is set before those of its children, and the map's insertion
  // order becomes the order on screen. The check of `rows` keeps a helper from being listed twice.
  // Deeper levels get indent 1 as well.
  const add = (parent: string | null) => {
    for (const member of helpers) {
      if (parentOf(member) !== parent || rows.has(member.id)) continue;
      rows.set(member.id, { member, indent: parent === null ? 0 : 1 });
      add(member.id);
    }
  };
  add(null);
  // Helpers that name each other as their parents hang from nobody.
  for (const member of helpers) if (!rows.has(member.id)) rows.set(member.id, { member, indent: 0 });
  return [...rows.values()];
}

/** A step told in words, and not by its tool. */
const isPlain = ({ name, args, preview }: SwarmStep) => !args && (preview === name || /\s/.test(name.trim()));

const describe = ({ name, args, preview }: SwarmStep, say = fill): ToolDescription =>
  describeTool(name, args, preview, say);

/**
 * A target such as `list()` or `list(…)` says no more than the label does, so `stepLabel` leaves
 * it out.
 */
const EMPTY_CALL = /^[\w.]+\((…|\.\.\.)?\)$/;

/**
 * A plain step is shown in its own words, the same in both modes. Any other gets its label from
 * the description of its tool, with a target only where that tells something.
 */
export function stepLabel(
  step: SwarmStep,
  mode: 'running' | 'done' = 'running',
  say = fill,
): { label: string; target?: string } {
  if (isPlain(step)) return { label: step.name.trim() };
  const { running, done, target } = describe(step, say);
  const label = mode === 'running' ? running : done;
  return target && !EMPTY_CALL.test(target) ? { label, target } : { label };
}

/** What an active helper is doing, as far as it is worth telling. */
export const currentStep = ({ status, steps }: SwarmMember): SwarmStep | null =>
  (isMemberActive(status) && steps.findLast((step) => isPlain(step) || !describe(step).quiet)) || null;

// Time, state and money of a run

const earliest = (times: (number | null)[]) => {
  const known = times.filter((time) => time !== null);
  return known.length > 0 ? Math.min(...known) : null;
};

/**
 * Without `createdAt`, the first helper known to have started sets the start. Null means that
 * neither is known.
 */
export const runStart = ({ createdAt, members }: SwarmRun): number | null =>
  createdAt ?? earliest(Array.from(members.values(), ({ startedAt }) => startedAt));

/**
 * Counts up to `now` while the run is active. After that, the run's own end comes first, then the
 * latest end of a helper, then `now`. Helpers from 1000 to 5000 and from 2000 to 9000 give 9000 -
 * 1000 = 8000.
 */
export function runElapsed(run: SwarmRun, now = Date.now()): number {
  const start = runStart(run);
  if (start === null) return 0;
  const ends = Array.from(run.members.values(), ({ finishedAt }) => finishedAt ?? 0);
  // The leading 0 matters: without helpers, `Math.max` would give -Infinity, which is truthy and
  // would keep `now` from being used.
  const end = isSwarmRunActive(effectiveRunStatus(run)) ? now : run.finishedAt || Math.max(0, ...ends) || now;
  // A start that lies after the end, as when two clocks differ, counts as no time.
  return Math.max(0, end - start);
}

/** The server's word, or, while it has said none, what follows from the helpers. */
export function effectiveRunStatus(run: SwarmRun): RunStatus {
  // An active status alone proves nothing, as a run that is known only by its helpers has one too.
  // It counts as the server's word once the run has an update time or was loaded.
  const hasWord = !isSwarmRunActive(run.status) || run.updatedAt !== null || run.loaded;
  const statuses = helpersIn(run.members).map(({ status }) => status);
  if (hasWord || statuses.length === 0) return run.status;
  // With helpers still active, one that runs is enough for 'running'. If the active ones only
  // wait, as with queued and done, the run is 'waiting'.
  if (statuses.some(isMemberActive)) return statuses.includes('running') ? 'running' : 'waiting';
  // The order of these checks ranks the endings: one interrupted helper decides, whatever became
  // of the others.
  if (statuses.includes('interrupted')) return 'interrupted';
  if (statuses.every((status) => status === 'stopped')) return 'stopped';
  // Any helper that is done makes the run done, so done and failed give 'done', while failed and
  // stopped give 'failed'.
  return statuses.includes('failed') && !statuses.includes('done') ? 'failed' : 'done';
}

/**
 * Takes the larger of the run's own total and the sum over its helpers, so whichever of the two
 * lags behind doesn't lower the figure.
 */
export function runSpend({ spentUsd, members }: SwarmRun): number {
  // What a coding agent costs is on its owner's own bill.
  const paid = [...members.values()].filter(({ id }) => !id.startsWith('coder:'));
  return Math.max(
    spentUsd,
    paid.reduce((sum, { costUsd }) => sum + costUsd, 0),
  );
}

/**
 * Amounts under one cent get a third decimal, so half a cent reads US$0.005 and is not rounded to
 * cents. Null, undefined and 0 read alike.
 */
export function usd(amount?: number | null): string {
  if (!amount) return 'US$0.00';
  return `US$${amount.toFixed(amount < 0.01 ? 3 : 2)}`;
}

/**
 * 999 stays as it is, 1234 becomes 1.2k, 12,345 becomes 12k and 1,500,000 becomes 1.5M.
 */
export function compactTokens(count?: number | null): string {
  if (!count) return '0';
  if (count < 1000) return String(count);
  if (count < 1_000_000) return `${(count / 1000).toFixed(count < 10_000 ? 1 : 0)}k`;
  return `${(count / 1_000_000).toFixed(1)}M`;
}

// Messages and the board

const isForUs = ({ kind, to_id }: SwarmMessage) =>
  kind === 'question' && (to_id === 'user' || to_id === 'root');

/**
 * A question is open until it is marked as read or gets a reply that `endsQuestion` accepts. Other
 * replies leave it open.
 */
export const openQuestions = ({ messages }: SwarmRun): SwarmMessage[] =>
  messages.filter(
    (question) =>
      isForUs(question) &&
      !question.read_at &&
      !messages.some((reply) => reply.reply_to === question.id && endsQuestion(reply)),
  );

/** Every question to the user or the lead, with its last answer. */
export const questions = ({ messages }: SwarmRun): { q: SwarmMessage; answer: SwarmMessage | null }[] =>
  messages.filter(isForUs).map((q) => ({
    q,
    answer: messages.findLast(({ kind, reply_to }) => kind === 'answer' && reply_to === q.id) ?? null,
  }));

/**
 * Leaves out questions to the user only. Those to the lead stay in the feed, although `questions`
 * lists them too.
 */
export const mailFeed = ({ messages }: SwarmRun): SwarmMessage[] =>
  messages.filter(({ kind, to_id }) => kind !== 'question' || to_id !== 'user');

/**
 * `label` is empty for the fixed parties, so there the caller has to find words for the `kind`.
 */
interface PartyName {
  kind: 'unknown' | 'you' | 'root' | 'all' | 'member';
  label: string;
}

/**
 * The empty key catches a missing party, since `memberName` turns null and undefined into ''.
 */
const PARTIES = new Map<string, PartyName['kind']>([
  ['', 'unknown'],
  ['user', 'you'],
  ['root', 'root'],
  ['*', 'all'],
]);

/**
 * The fixed parties are looked up before the members, so a member with the id 'root' still comes
 * out as kind root. A member goes by its goal, or by its id without one. An id that nobody has
 * loses its prefix: 'session:abc' is labelled 'abc'.
 */
export function memberName({ members }: SwarmRun, party: string | null | undefined): PartyName {
  const id = party ?? '';
  const kind = PARTIES.get(id);
  if (kind) return { kind, label: '' };
  const member = members.get(id);
  if (member) return { kind: 'member', label: member.goal || id };
  return { kind: 'unknown', label: id.replace(/^(?:session|teammate):/, '') };
}

/**
 * Items are sorted once, and filtering keeps that order within each group. Groups follow
 * `BOARD_ORDER`, and a status without items gets no group.
 */
export function boardGroups({ board }: SwarmRun): { status: BoardStatus; items: SwarmBoardItem[] }[] {
  const sorted = [...board.values()].sort(
    (a, b) => boardNumber(a) - boardNumber(b) || a.id.localeCompare(b.id),
  );
  return BOARD_ORDER.map((status) => ({
    status,
    items: sorted.filter((item) => item.status === status),
  })).filter(({ items }) => items.length > 0);
}
