// What the service takes to make, change and run workflows.

import { z } from 'zod';
import { CronText, SwarmStepConfig, WorkflowGraph } from './workflow-graph';

export const WORKFLOW_STATUSES = ['draft', 'active', 'paused'] as const;
export const RUN_STATUSES = [
  'queued',
  'running',
  'waiting',
  'succeeded',
  'failed',
  'cancelled',
  'refused',
] as const;
export const STEP_STATUSES = [
  'pending',
  'running',
  'waiting',
  'retrying',
  'done',
  'skipped',
  'failed',
] as const;

/**
 * Trimming comes before the length checks, so a name of blanks alone is refused.
 */
const Name = z.string().trim().min(1).max(120);
const Description = z.string().max(4000);
const AgentId = z.uuid().nullish();
/** In cents. */
const RunBudget = z.int().min(0).max(10_000_000).nullish();
const RunMode = z.enum(['live', 'dry']);

/**
 * A new workflow can't begin as paused. The graph runs through all of WorkflowGraph's checks here,
 * even for a draft.
 */
export const CreateWorkflowBody = z.object({
  name: Name,
  description: Description.optional(),
  agentId: AgentId,
  graph: WorkflowGraph,
  status: z.enum(['draft', 'active']).default('draft'),
  budgetCentsRun: RunBudget,
});

/**
 * No field has a default, so one that is left out stays undefined and can be told from one sent as
 * null. A default status would turn each patch without one into a change to draft.
 */
export const PatchWorkflowBody = z.object({
  name: Name.optional(),
  description: Description.nullish(),
  agentId: AgentId,
  graph: WorkflowGraph.optional(),
  status: z.enum(WORKFLOW_STATUSES).optional(),
  budgetCentsRun: RunBudget,
});

/** A workflow described in words. */
export const CompileBody = z.object({
  description: z.string().trim().min(10).max(4000),
  agentId: z.uuid().optional(),
});

export const RunBody = z.object({
  payload: z.record(z.string(), z.unknown()).default({}),
  mode: RunMode.default('live'),
});

/**
 * Unlike RunBody, this keeps an omitted mode undefined instead of making it live.
 */
export const ReplayBody = z.object({ mode: RunMode.optional() });
export const RollbackBody = z.object({ version: z.int().positive() });

/**
 * Four base64 characters carry three bytes, so 14,000,000 of them hold at most 10,500,000 bytes.
 */
export const WorkflowFileBody = z.object({
  filename: z.string().trim().min(1).max(200),
  contentBase64: z.string().min(4).max(14_000_000),
  mime: z.string().max(200).optional(),
});

/**
 * Taken from the step's own schema, so both keep the same limits. `estimateCents` isn't among
 * them, and the strict `runSpec` below refuses it.
 */
const { goal, members, budget_usd, timeout_s, output_schema } = SwarmStepConfig.shape;

/** What a team of helpers did once, from now on again and again. */
export const FromRunBody = z.object({
  name: Name,
  description: Description.optional(),
  runSpec: z.strictObject({ goal, members, budget_usd, timeout_s, output_schema }),
  schedule: z.string().trim().pipe(CronText).optional(),
  timezone: z.string().max(64).optional(),
  notify: z.boolean().optional(),
  agentId: AgentId,
  status: z.enum(['draft', 'active']).default('active'),
  from: z
    .object({ runId: z.string().max(40).optional(), sessionId: z.string().max(200).optional() })
    .optional(),
});
