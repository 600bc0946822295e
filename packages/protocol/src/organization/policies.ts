// What teammates may do: rules, and the calls that are held against them.

import { z } from 'zod';
import { shortText } from '../values/fields';
import { ToolPattern } from './teammates';

export const POLICY_SCOPES = ['org', 'role', 'group', 'agent', 'workflow'] as const;

const Patterns = z.array(ToolPattern).max(200);

export const PolicyRulesSchema = z.strictObject({
  mode: z.enum(['manual', 'smart', 'auto']).optional(),
  deny: Patterns.optional(),
  approve: Patterns.optional(),
  maxScore: z.int().min(0).max(3).optional(),
  tools: Patterns.optional(),
  approvalTtlHours: z.int().min(1).max(336).optional(),
});

export const PutPolicyBody = z.object({
  scope: z.enum(POLICY_SCOPES),
  scopeId: shortText(80).nullish(),
  rules: PolicyRulesSchema,
});

export const RunRef = z.looseObject({
  sessionId: shortText(200).nullish(),
  taskId: shortText(200).nullish(),
});

/** A call of a tool, with the run that it comes from. */
export const EvaluateBody = z.object({
  tool: z.string().trim().min(1).max(120),
  args: z.record(z.string(), z.unknown()).default({}),
  context: z
    .object({
      /** The run has read something from outside the company. */
      tainted: z.boolean().default(false),
      taintReasons: z.array(shortText(300)).max(20).default([]),
      runRef: RunRef.default({}),
      stage: shortText(20).nullish(),
      mode: shortText(20).nullish(),
      classification: z.enum(['public', 'internal', 'confidential', 'restricted']).nullish(),
      recipients: z.array(shortText(320)).max(50).default([]),
      onBehalfOf: z.uuid().nullish(),
      workflowId: z.uuid().nullish(),
      execution: z
        .object({
          proposalId: z.uuid(),
          token: z.string().min(16).max(200),
          argsHash: shortText(128),
        })
        .nullish(),
    })
    .prefault({}),
});

/** Stops a teammate, a workflow, a connector or everything at once, or lets it go on. */
export const KillBody = z
  .object({
    target: z.enum(['agent', 'workflow', 'connector', 'org']),
    id: z.uuid().optional(),
    resume: z.boolean().default(false),
    reason: shortText(500).optional(),
  })
  .refine(({ target, id }) => target === 'org' || id !== undefined, {
    path: ['id'],
    message: 'id is required for agent, workflow and connector',
  });
