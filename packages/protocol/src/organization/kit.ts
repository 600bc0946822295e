// A kit is a ready-made AI teammate for one job in a company, with the workflows that it runs.

import { z } from 'zod';
import { WorkflowGraph } from './workflow-graph';

export const KIT_IDS = [
  'ask-company',
  'security-questionnaire',
  'onboarding-buddy',
  'crm-hygiene',
  'weekly-status',
  'support-copilot',
  'finance-ap',
  'meeting-notes',
  'eng-triage',
  'it-access',
] as const;

const Text = z.string().min(1);
const Texts = z.array(Text);
const Sites = z.array(z.string()).default([]);

/** Any one of the connections will do. */
export const KitConnection = z.object({ anyOf: Texts.min(1), why: Text });

export const AgentTemplate = z.object({
  name: Text.max(80),
  /** The teammate's instructions. */
  job: z.string().min(400),
  /** What it does, for people. */
  summary: z.string().min(20).max(300),
  tools: Texts.min(1),
  spaces: z.array(z.enum(['company', 'team', 'restricted', 'shared', 'personal'])),
  stage: z.enum(['shadow', 'supervised']).default('shadow'),
  digest: z.object({ cadence: z.enum(['daily', 'weekly']), channel: z.enum(['email', 'slack']) }),
  budgetCentsMonth: z.int().positive(),
  browserDomains: z.object({ allow: Sites, deny: Sites }).prefault({}),
});

export const KitWorkflow = z.object({
  id: z.string().regex(/^[a-z][a-z0-9-]{1,40}$/),
  name: Text,
  description: Text,
  graph: WorkflowGraph,
});

export const Kit = z.object({
  id: z.enum(KIT_IDS),
  name: Text,
  description: Text,
  who: Text,
  proofMetric: Text,
  /** What a person needs for it. */
  baselineMinutesPerTask: z.number().positive(),
  agentTemplate: AgentTemplate,
  workflows: z.array(KitWorkflow).min(1),
  requiredConnections: z.array(KitConnection),
  setupSteps: Texts.min(3),
});
export type Kit = z.infer<typeof Kit>;
export type KitInput = z.input<typeof Kit>;

/** Makes a teammate from a kit. */
export const FromKitBody = z.object({
  kitId: z.enum(KIT_IDS),
  ownerId: z.uuid().optional(),
  name: z.string().trim().min(1).max(80).optional(),
  spaceIds: z.array(z.uuid()).max(50).default([]),
  connections: z.record(z.string(), z.string().max(100)).default({}),
});
