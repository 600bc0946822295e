// A workflow is a graph of steps. It begins with its one trigger, and has no way back.

import { z } from 'zod';
import { trimmed } from '../values/fields';
import { checkLinks } from './workflow-links';

/**
 * Both the check in Step and the NodeType type come from this list.
 */
export const NODE_TYPES = [
  'trigger',
  'fetch',
  'agent',
  'tool',
  'approval',
  'condition',
  'transform',
  'notify',
  'swarm',
] as const;
export type NodeType = (typeof NODE_TYPES)[number];

export const SWARM_MAX_MEMBERS = 10;
export const SWARM_MAX_TIMEOUT_S = 86_400;

/** What the service can do, reshape and read by itself. Connected services bring more. */
export const SERVER_TOOLS = [
  'open_gaps',
  'exposure_scan',
  'notify_email',
  'notify_internal',
  'notify_slack',
] as const;
export const TRANSFORM_OPS = [
  'extract_questions',
  'fill_questionnaire',
  'questionnaire_summary',
  'cluster_questions',
  'pick',
] as const;
export const SERVER_SOURCES = [
  'knowledge.answer',
  'knowledge.answer_rows',
  'knowledge.search',
  'knowledge.gaps',
  'workflow_runs',
  'agent.memory',
] as const;
export const STEP_ERROR_CODES = [
  'start_failed',
  'no_report',
  'no_recipient',
  'empty_message',
  'empty_query',
  'unknown_space',
] as const;

const AnyRecord = z.record(z.string(), z.unknown());

/** Only its shape is looked at. */
export const CronText = z.string().regex(/^\S+(?:\s+\S+){4}$/, 'a 5-field cron expression');

/**
 * `kind` picks the one shape that is checked, so a problem speaks of that kind only. The shapes
 * are loose: members they don't name pass.
 */
export const TriggerConfig = z.discriminatedUnion('kind', [
  z.looseObject({ kind: z.literal('schedule'), cron: CronText, timezone: z.string().optional() }),
  z.looseObject({ kind: z.literal('webhook') }),
  z.looseObject({ kind: z.literal('email'), mailbox: z.string().optional() }),
  z.looseObject({
    kind: z.literal('slack'),
    event: z.enum(['mention', 'message', 'reaction', 'command']),
    channel: z.string().optional(),
  }),
  z.looseObject({ kind: z.literal('event'), source: z.string().min(1), event: z.string().min(1) }),
  z.looseObject({ kind: z.literal('manual') }),
  z.looseObject({ kind: z.literal('file'), space: z.string().optional() }),
]);

/** A team of helpers, as a step. */
export const SwarmStepConfig = z.looseObject({
  goal: trimmed(4000),
  members: z
    .array(z.strictObject({ goal: trimmed(2000), node: trimmed(120).optional() }))
    .max(SWARM_MAX_MEMBERS)
    .optional(),
  budget_usd: z.number().positive().max(100).optional(),
  timeout_s: z.int().min(60).max(SWARM_MAX_TIMEOUT_S).optional(),
  output_schema: AnyRecord.optional(),
  estimateCents: z.number().min(0).optional(),
});

/**
 * One small letter and up to 39 more characters, so 40 at most: "step_1" passes, "1st" and "Step"
 * don't.
 */
const StepId = z.string().regex(/^[a-z][a-z0-9_]{0,39}$/, 'node ids are lower_snake_case');

/**
 * The defaults let later checks read `config` and `next` without asking whether they are there. A
 * step with an empty `next` ends its path.
 */
const Step = z.object({
  id: StepId,
  type: z.enum(NODE_TYPES),
  config: AnyRecord.default({}),
  next: z.array(StepId).default([]),
});

/** What a step can't do without. */
const NEEDED: Partial<Record<NodeType, string>> = {
  agent: 'instructions',
  tool: 'tool',
  fetch: 'source',
  approval: 'approver',
  condition: 'if',
  notify: 'channel',
};

/**
 * Adds the rules that depend on the step's type. The inner schemas are only asked for problems and
 * what they parse is dropped, so a step keeps its config as it was given, with extra members and
 * without inner defaults or trimming.
 */
export const WorkflowNode = Step.superRefine(({ type, config, next }, { addIssue }) => {
  const refuse = (path: PropertyKey[], message: string) => addIssue({ code: 'custom', path, message });
  const needed = NEEDED[type];
  // Left out and '' both count as lacking. An explicit null passes, and so do 0 and false.
  if (needed && (config[needed] ?? '') === '' && config[needed] !== null) {
    refuse(['config', needed], `${type} nodes need config.${needed}`);
  }
  if (type === 'condition' && next.length !== 1 && next.length !== 2) {
    refuse(['next'], 'condition nodes have a then branch and an optional else branch');
  }
  if (type === 'trigger') {
    // Only the first problem is told, and it is placed on `config` as a whole.
    const problem = TriggerConfig.safeParse(config).error?.issues[0];
    if (problem) refuse(['config'], `invalid trigger: ${problem.message}`);
  }
  if (type === 'swarm') {
    const problem = SwarmStepConfig.safeParse(config).error?.issues[0];
    if (!problem) return;
    // An empty path means that the problem lies with the config itself. Otherwise a `timeout_s` of
    // 5 is placed at `config.timeout_s`, and its message names `timeout_s` as well.
    const place = problem.path.join('.') || 'config';
    refuse(['config', ...problem.path], `invalid swarm step: ${place}: ${problem.message}`);
  }
});

export const WorkflowGraph = z
  .object({ nodes: z.array(WorkflowNode).min(2).max(100) })
  .superRefine(({ nodes }, { addIssue }) => {
    // These problems concern the graph as a whole, so they all sit on `nodes`, and the message
    // names the step.
    for (const message of checkLinks(nodes)) addIssue({ code: 'custom', path: ['nodes'], message });
  });
/**
 * The type after parsing, in which `config` and `next` are always there.
 */
export type WorkflowGraph = z.infer<typeof WorkflowGraph>;
