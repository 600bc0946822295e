// What the service takes to make and change automations.

import { z } from 'zod';
import { shortText, trimmed } from '../values/fields';
import { partialPatch } from '../values/partial-patch';
import { AUTOMATION_KINDS } from './automations';
import { isValidCron } from './cron';
import { Color, Moment, RecordId, TimeZone } from './time-fields';
import { Trigger } from './triggers';

/** A goal for a team of helpers. */
export const RunSpec = z.object({
  goal: trimmed(8000),
  members: z
    .array(z.object({ goal: shortText(4000), node: shortText(120).optional() }))
    .max(10)
    .default([]),
  budget_usd: z.number().min(0).max(100).optional(),
  output_schema: z.record(z.string(), z.json()).optional(),
});

/**
 * Every field can be left out, because which one is needed depends on the automation's kind, and
 * that isn't visible from in here. AutomationInput checks it one level up. An empty object parses
 * to `deliver: 'app'` and `silentOk: true`.
 */
export const AutomationAction = z.object({
  /** Of a reminder. */
  text: shortText(1000).optional(),
  /** The assistant's task. */
  prompt: shortText(20_000).optional(),
  runSpec: RunSpec.optional(),
  skills: z.array(shortText(120)).max(20).optional(),
  continuity: z.boolean().optional(),
  deliver: z.enum(['app', 'telegram', 'whatsapp', 'email']).default('app'),
  node: shortText(120).optional(),
  silentOk: z.boolean().default(true),
  createTodo: z.boolean().optional(),
  mode: z.enum(['manual', 'smart', 'auto']).optional(),
});

/**
 * Kept apart from the check across fields, so that both AutomationInput and AutomationPatch can be
 * built from it. Fields with `nullish` accept null as well as being left out; those with
 * `optional` refuse null.
 */
const AutomationFields = z.object({
  name: trimmed(120),
  icon: shortText(40).nullish(),
  kind: z.enum(AUTOMATION_KINDS),
  trigger: Trigger,
  action: AutomationAction,
  showOnCalendar: z.boolean().optional(),
  color: Color.nullish(),
  maxRuns: z.int().min(1).max(100_000).nullish(),
  endsAt: Moment.nullish(),
  cooldownMin: z.int().min(0).max(10_080).optional(),
  dailyCap: z.int().min(1).max(1000).optional(),
  catchUp: z.boolean().optional(),
  paused: z.boolean().optional(),
  agentId: RecordId.nullish(),
});

/**
 * Ties the kind to the action field that it can't do without. A reminder that has only a prompt is
 * refused at `action.text`. Fields that belong to another kind aren't refused, so a reminder may
 * carry a `runSpec` too.
 */
export const AutomationInput = AutomationFields.superRefine(({ kind, action }, { addIssue }) => {
  // The path leads to the field inside `action`, so a form can show the message where the value is
  // missing.
  const refuse = (field: string, message: string) =>
    addIssue({ code: 'custom', path: ['action', field], message });
  // An empty text counts as missing, just like one that was left out.
  if (kind === 'reminder' && !action.text) refuse('text', 'a reminder needs action.text');
  if (kind === 'agent' && !action.prompt) refuse('prompt', 'an agent automation needs action.prompt');
  if (kind === 'run_spec' && !action.runSpec) refuse('runSpec', 'run_spec needs action.runSpec');
});
/**
 * The sender's view: fields with a default, such as `deliver`, may be left out here, though they
 * are there after parsing.
 */
export type AutomationInput = z.input<typeof AutomationInput>;

/**
 * `kind` isn't among the fields of a patch, so the check of AutomationInput can't run here: it
 * couldn't tell which action field is needed. Whoever applies a patch knows the stored kind.
 */
export const AutomationPatch = partialPatch(
  AutomationFields.omit({ kind: true, paused: true }).extend({ action: partialPatch(AutomationAction) }),
);
export type AutomationPatch = z.input<typeof AutomationPatch>;

/** Saves what a team of helpers did, to be done again. */
export const AutomationFromRunBody = z.object({
  name: trimmed(120),
  schedule: shortText(100).refine(isValidCron, 'cron must be 5 fields'),
  tz: TimeZone.optional(),
  runSpec: RunSpec,
  sourceSessionId: shortText(120).optional(),
});

/** A device tells of something that automations wait for. */
export const SignalBody = z.object({
  kind: z.enum(['location', 'device']),
  automationId: RecordId.optional(),
  on: shortText(40),
  data: z.record(z.string(), z.json()).default({}),
});
/**
 * `data` may be left out by the sender and is an empty object after parsing.
 */
export type SignalBody = z.input<typeof SignalBody>;
