// The helpers that a person keeps: each has a role, a memory and a rhythm of its own.

import { z } from 'zod';
import { shortText, trimmed } from '../values/fields';
import { partialPatch } from '../values/partial-patch';
import { Color, RecordId } from './time-fields';

export const AGENT_STATES = ['active', 'paused'] as const;
export const AGENT_MODES = ['manual', 'smart', 'auto'] as const;
export const AGENT_STATUSES = ['working', 'needs_you', 'idle', 'paused'] as const;
export const AGENT_WAKE_KINDS = ['checkin', 'task', 'message', 'routine', 'manual'] as const;
/** Minutes. */
export const AGENT_CHECKIN_CHOICES = [30, 60, 240, 1440] as const;
/**
 * UserAgentInput doesn't fill these in, so an absent field stays absent after parsing. The
 * checkinMin here has to remain one of AGENT_CHECKIN_CHOICES, or sending it back would be refused.
 */
export const AGENT_DEFAULTS = { mode: 'smart', checkinMin: 240, dailyRuns: 24, emoji: '🤖' } as const;
export const AGENT_MEMORY_MAX = 20_000;
export const AGENT_INSTRUCTIONS_MAX = 8000;

export const AgentRef = RecordId;

/**
 * The check-in must be one of the listed choices, so 45 is refused although it lies between two of
 * them. Null is accepted too and stays distinct from an absent field.
 */
export const UserAgentInput = z.object({
  name: trimmed(40),
  emoji: trimmed(16).optional(),
  color: Color.nullish(),
  role: z.string().trim().max(200).optional(),
  instructions: shortText(AGENT_INSTRUCTIONS_MAX).optional(),
  mode: z.enum(AGENT_MODES).optional(),
  checkinMin: z.literal(AGENT_CHECKIN_CHOICES).nullish(),
  dailyRuns: z.int().min(1).max(200).optional(),
  dailyBudgetCents: z.int().min(10).max(100_000).nullish(),
  /** The computer that it works on. */
  node: shortText(120).nullish(),
  deliver: z.enum(['app', 'telegram', 'whatsapp', 'email']).optional(),
  memory: shortText(AGENT_MEMORY_MAX).optional(),
  paused: z.boolean().optional(),
});
export type UserAgentInput = z.infer<typeof UserAgentInput>;

/**
 * A change that names paused isn't refused, but the field is dropped: { paused: true } parses to
 * {}.
 */
export const UserAgentPatch = partialPatch(UserAgentInput.omit({ paused: true }));
export type UserAgentPatch = z.infer<typeof UserAgentPatch>;

/**
 * The message may be left out, but one of blanks alone is refused, because trimming leaves it
 * empty.
 */
export const AgentWakeBody = z.object({ message: trimmed(8000).optional() });

/** Adds to the memory, or replaces it. */
export const AgentRememberBody = z
  .object({ append: trimmed(2000).optional(), text: shortText(AGENT_MEMORY_MAX).optional() })
  .refine(({ append, text }) => (append === undefined) !== (text === undefined), 'give append or text');
