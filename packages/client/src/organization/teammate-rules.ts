// What may be done with an AI teammate, and what it has done.

import type { AgentStage } from '@ruvo/protocol/organization/teammates';
import type {
  AgentDelegation,
  AgentTask,
  OrgMembership,
  Space,
  WorkAgent,
} from '@ruvo/protocol/organization/work-records';
import { fill } from '@ruvo/protocol/values/fill';
import { isText, listOf } from '@ruvo/protocol/values/json-record';
import { OstrelApiError } from '../calls/errors';
import { toolLabel, type WorkTone } from './approval-words';

/**
 * Null is what `currentOrg` gives for somebody without an organization. Undefined is accepted too,
 * so callers needn't check before they ask.
 */
type Org = OrgMembership | null | undefined;

/**
 * Without an organization the answer is no. The permission has to match by its exact name, and the
 * role plays no part.
 */
export const can = (org: Org, permission: string) => org?.permissions.includes(permission) ?? false;

/**
 * A Map finds only what was put into it. A plain object would also answer to inherited names such
 * as "constructor".
 */
const ROLE_LABELS = new Map([
  ['owner', 'Owner'],
  ['admin', 'Admin'],
  ['security_admin', 'Security admin'],
  ['billing_admin', 'Billing admin'],
  ['member', 'Member'],
  ['guest', 'Guest'],
  ['viewer', 'Viewer'],
  ['school_admin', 'School admin'],
  ['teacher', 'Teacher'],
  ['student', 'Student'],
  ['guardian', 'Guardian'],
]);
/**
 * A role without a label is shown under its raw name.
 */
export const roleLabel = (role: string) => ROLE_LABELS.get(role) ?? role;

interface StageInfo {
  label: string;
  tone: WorkTone;
  blurb: string;
}

/**
 * Kept out of the map because it is also what `stageInfo` falls back on: a stage that the map
 * doesn't know is told as a draft.
 */
const DRAFT: StageInfo = { label: 'Draft', tone: 'dim', blurb: 'Not started yet.' };
const STAGES = new Map<string, StageInfo>([
  ['shadow', { label: 'Shadow', tone: 'accent', blurb: 'Proposes what it would do. You decide.' }],
  ['supervised', { label: 'Supervised', tone: 'warn', blurb: 'Acts after you approve each step.' }],
  ['autonomous', { label: 'Autonomous', tone: 'ok', blurb: 'Acts on its own within policy.' }],
  ['paused', { label: 'Paused', tone: 'bad', blurb: 'Stopped. Nothing runs until you resume.' }],
  ['retired', { label: 'Retired', tone: 'dim', blurb: 'No longer works here.' }],
]);
export const stageInfo = (stage: string) => STAGES.get(stage) ?? DRAFT;

/** A paused teammate goes on by proposing only. */
export const RESUME_STAGE: AgentStage = 'shadow';

/**
 * Names the two stages that stop work, so a draft, or a stage unknown here, counts as at work.
 */
const isAtWork = ({ stage }: WorkAgent) => stage !== 'paused' && stage !== 'retired';

/**
 * Has to agree with `taskBlockedReason`: this is true just when that gives null. A new condition
 * belongs in both.
 */
export const canGiveTask = (org: Org, teammate: WorkAgent) => can(org, 'agents.create') && isAtWork(teammate);

/**
 * The check that `userId` isn't empty comes first, because an undefined user would otherwise equal
 * an undefined owner and pass as one.
 */
export const canManageAgent = (org: Org, { ownerId }: WorkAgent, userId: string | null | undefined) =>
  Boolean(userId && userId === ownerId) || can(org, 'agents.manage');

/** Null when it may be given tasks. */
export function taskBlockedReason(org: Org, { name, stage }: WorkAgent, say = fill): string | null {
  // The role is checked before the stage, so somebody who can't give tasks isn't told to resume a
  // paused teammate.
  if (!can(org, 'agents.create')) return say("Your role can't give tasks.", {});
  if (stage === 'paused') return say('Resume {name} to give it tasks.', { name });
  return stage === 'retired' ? say('{name} has been retired.', { name }) : null;
}

export const taskConfirmation = ({ name, stage }: WorkAgent, say = fill) =>
  stage === 'shadow'
    ? say('Added. {name} will suggest what it would do, and you decide.', { name })
    : say('Sent to {name}.', { name });

/** Whether this person lends the teammate any access at the moment. */
export const hasLiveDelegation = (
  delegations: readonly AgentDelegation[],
  userId: string | null | undefined,
  now = Date.now(),
) =>
  Boolean(userId) &&
  delegations.some(
    ({ grantorId, revokedAt, expiresAt }) =>
      grantorId === userId && !revokedAt && Date.parse(expiresAt) > now,
  );

/**
 * A space without a role for the reader is left out, as is a personal one whatever the role.
 */
export const assignableSpaces = (spaces: readonly Space[]) =>
  spaces.filter(({ kind, role }) => kind !== 'personal' && Boolean(role));

/** The spaces to which the server refused access. */
export const refusedSpaceIds = (failure: unknown): string[] =>
  failure instanceof OstrelApiError && failure.status === 403
    ? listOf(failure.details?.spaceIds).filter(isText)
    : [];

/**
 * Only null means undecided. A task whose `accepted` is undefined isn't counted, which is why
 * `readTask` names null for that member.
 */
export const pendingProposals = (tasks: readonly AgentTask[]) =>
  tasks.filter(({ proposal, accepted, status }) => proposal && accepted === null && status !== 'cancelled');

/**
 * The numbers count everything, while `lines` holds seven at the most: three done, two waiting and
 * two failed, in that order.
 */
interface Digest {
  done: number;
  failed: number;
  waiting: number;
  proposals: number;
  spentCents: number;
  lines: string[];
}

const withStatus = (tasks: readonly AgentTask[], wanted: string) =>
  tasks.filter(({ status }) => status === wanted);

/** The teammate's day. What waits counts whenever it came. */
export function digestOf(tasks: readonly AgentTask[], now = Date.now(), say = fill): Digest {
  // `setHours` returns the timestamp, here of midnight in the local time zone.
  const midnight = new Date(now).setHours(0, 0, 0, 0);
  // The latest known step decides the day: a task begun yesterday and finished today is today's. A
  // date that can't be parsed gives NaN, which fails the comparison and leaves the task out.
  const today = tasks.filter(
    ({ finishedAt, startedAt, createdAt }) => Date.parse(finishedAt ?? startedAt ?? createdAt) >= midnight,
  );
  const done = withStatus(today, 'done');
  const failed = withStatus(today, 'failed');
  // Taken from `tasks` and not from `today`, as is the count of proposals, so what has waited
  // since yesterday isn't lost at midnight. The costs below are the sum over today's tasks in
  // whatever status.
  const waiting = withStatus(tasks, 'waiting_approval');
  return {
    done: done.length,
    failed: failed.length,
    waiting: waiting.length,
    proposals: pendingProposals(tasks).length,
    spentCents: today.reduce((sum, { costCents = 0 }) => sum + costCents, 0),
    lines: [
      ...done.slice(0, 3).map(({ title }) => say('Done: {title}', { title })),
      ...waiting.slice(0, 2).map(({ title }) => say('Waiting on approval: {title}', { title })),
      ...failed.slice(0, 2).map(({ title }) => say('Blocked: {title}', { title })),
    ],
  };
}

/** What a teammate would do, and for which task. */
export function proposalSummary({ title, proposal }: AgentTask): { title: string; detail: string | null } {
  // The summary comes first, then the tool, then the action, and the task's title when there is
  // none of them. "crm.create_deal" without a summary reads "Crm: create deal".
  const { summary, tool, action } = proposal ?? {};
  if (summary) return { title: summary, detail: title };
  const named = tool ?? action;
  return { title: named ? toolLabel(named) : title, detail: null };
}
