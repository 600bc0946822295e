// AI teammates: how they are made, changed and given work.

import { z } from 'zod';
import { isValidCron } from '../time/cron';
import { isValidTimezone } from '../time/time-zone';
import { DateTime, trimmed } from '../values/fields';
import { partialPatch } from '../values/partial-patch';

export const AGENT_STAGES = ['draft', 'shadow', 'supervised', 'autonomous', 'paused', 'retired'] as const;
export type AgentStage = (typeof AGENT_STAGES)[number];

export const TASK_SOURCES = [
  'slack',
  'email',
  'schedule',
  'workflow',
  'web',
  'ticket',
  'agent',
  'teams',
  'gchat',
  'meeting',
  'mobile',
] as const;
export const TASK_STATUSES = [
  'queued',
  'running',
  'waiting_approval',
  'done',
  'failed',
  'cancelled',
] as const;
export type TaskStatus = (typeof TASK_STATUSES)[number];

/** What it takes to be promoted: so many proposals, and that share of them accepted. */
export const PROMOTION_MIN_PROPOSALS = 10;
/**
 * A fraction, not a percentage: 8 accepted out of 10 proposals make 0.8, and 7 make 0.7, which
 * falls short.
 */
export const PROMOTION_MIN_ACCEPT_RATE = 0.8;

/** Names one tool or several, such as "crm.*". */
export const ToolPattern = trimmed(120).regex(/^[\w.*:-]+$/);

/**
 * The default sits in the list itself, so naming only `allow` in `browserDomains` still gives an
 * empty `deny`, and the other way round.
 */
const Domains = z.array(z.string().trim().toLowerCase().min(1).max(253)).max(200).default([]);

export const AgentDigest = z.object({
  cadence: z.enum(['daily', 'weekly', 'off']),
  channel: z.enum(['email', 'slack']).default('email'),
});

/**
 * Strict, so a misspelt key is refused instead of leaving a schedule without its time zone. Each
 * field is optional, and `{}` passes. "0 9 * *" has four fields and fails.
 */
export const AgentSchedule = z.strictObject({
  cron: z
    .string()
    .max(100)
    .refine(isValidCron, 'cron must be 5 fields like "0 9 * * 1-5" (minute hour day month weekday)')
    .optional(),
  timezone: z
    .string()
    .max(60)
    .refine(isValidTimezone, 'unknown time zone (use a name like America/Toronto)')
    .optional(),
  prompt: z.string().max(4000).optional(),
});

export const CreateAgentBody = z.object({
  name: trimmed(80),
  template: z.string().max(60).optional(),
  job: trimmed(20_000).optional(),
  summary: z.string().trim().max(400).optional(),
  ownerId: z.uuid().optional(),
  avatar: z
    .url()
    .max(500)
    .regex(/^https:\/\//i, 'avatar must be an https:// image address')
    .optional(),
  spaceIds: z.array(z.uuid()).max(50).default([]),
  tools: z.array(ToolPattern).max(200).optional(),
  budget: z.int().min(0).max(10_000_000).optional(),
  schedule: AgentSchedule.nullish(),
  browserDomains: z.object({ allow: Domains, deny: Domains }).optional(),
  digest: AgentDigest.optional(),
  stage: z.enum(['draft', 'shadow']).optional(),
});

/**
 * `template` and `stage` can't be patched. `partialPatch` also keeps the defaults out: `{ name:
 * 'Ledger' }` comes back unchanged, without the `spaceIds: []` that creating adds and that would
 * read as taking every space away.
 */
export const PatchAgentBody = partialPatch(CreateAgentBody.omit({ template: true, stage: true }));
export type PatchAgentBody = z.infer<typeof PatchAgentBody>;

export const StageBody = z.object({
  stage: z.enum(AGENT_STAGES),
  override: z.boolean().default(false),
  reason: z.string().max(500).optional(),
});

export const TASK_TITLE_MAX = 200;

/**
 * A title alone is enough: `input` becomes an empty object and `source` becomes "web", so callers
 * from elsewhere have to name their source.
 */
export const CreateTaskBody = z.object({
  title: trimmed(TASK_TITLE_MAX),
  input: z.record(z.string(), z.unknown()).default({}),
  source: z.enum(TASK_SOURCES).default('web'),
});

/** Access that a member lends to a teammate for a while. */
export const DelegationBody = z.object({
  agentId: z.uuid(),
  tools: z.array(ToolPattern).min(1).max(100),
  resources: z.record(z.string(), z.array(z.string().max(500)).max(200)).default({}),
  expiresAt: DateTime,
});
