// What the server announces on the socket's "events" channel. Ten kinds have a body that is checked before any
// listener sees it; the others carry free JSON, read by whoever reacts to them.

import { z } from 'zod';
import { text } from '../values/fields';

/**
 * `as const` keeps the literal names, from which the type below is made. A kind added here needs
 * no body, but the test's count has to follow.
 */
export const ACCOUNT_EVENT_KINDS = [
  'credential_request',
  'payment',
  'payment_method',
  'approval',
  'run_done',
  'connection',
  'edu',
  'capture',
  'node_approval',
  'reminder_done',
  'session.activity',
  'session.deleted',
  'session.approval_mode',
  'session.steered',
  'shopify_approval',
  'shopify_store',
  'shopify_agent',
  'shopify_coding_task',
  'shopify_change',
  'account_export',
  'calendar.changed',
  'todo.changed',
  'automation.changed',
  'automation.run',
  'agent.changed',
  'workspace.updated',
  'workspace.deleted',
  'session.workspace',
  'workspace.suggestion',
  'device.presence',
  'swarm.ask',
  'swarm.ask.done',
  'swarm.event',
  'settings.notify',
  'runner.placement',
] as const;
/**
 * Keeps the table of bodies to names from the list.
 */
type AccountEventKind = (typeof ACCOUNT_EVENT_KINDS)[number];

export const SessionRunState = z.enum([
  'idle',
  'running',
  'waiting_for_approval',
  'completed',
  'failed',
  'cancelled',
]);
/**
 * Schema and type share one name, here and below, so a single import serves both for checking and
 * for typing.
 */
export type SessionRunState = z.infer<typeof SessionRunState>;

export const SessionOriginOs = z.enum(['macos', 'windows', 'linux', 'ios', 'android', 'web']);
export type SessionOriginOs = z.infer<typeof SessionOriginOs>;

/** Where a chat's runs execute: the user's instance ("cloud") or a paired computer ("node"). */
export const SessionOrigin = z.object({
  kind: z.enum(['cloud', 'node']),
  deviceId: z.guid().nullable(),
  name: z.string().trim().min(1).max(120),
  os: SessionOriginOs.nullable(),
});
/**
 * The name is trimmed before it is measured: " Studio " becomes "Studio", and three blanks become
 * an empty name and are refused.
 */
export type SessionOrigin = z.infer<typeof SessionOrigin>;

/** A paired computer that a chat may run on. */
export const SessionDeviceInfo = z.object({
  id: z.string(),
  name: z.string(),
  os: z.string().nullable(),
  online: z.boolean(),
  state: z.enum(['connected', 'disconnected']),
  isDefault: z.boolean(),
  lastUsedAt: z.number().nullable(),
});
/**
 * `os` is free text here, unlike in `SessionOrigin`, so readers must expect values outside
 * `SessionOriginOs`.
 */
export type SessionDeviceInfo = z.infer<typeof SessionDeviceInfo>;

export const SessionActivityEvent = z.object({
  sessionId: z.string(),
  runId: z.string().nullable(),
  runState: SessionRunState,
  lastSeq: z.number(),
  title: z.string().nullable(),
  origin: SessionOrigin,
  /** Epoch seconds. */
  lastActive: z.number(),
  devices: z.array(SessionDeviceInfo),
  workspace: z.unknown().optional(),
  background: z.boolean().optional(),
});
/**
 * `workspace` passes through unchecked as `unknown`; whoever reads it has to check its form first.
 */
export type SessionActivityEvent = z.infer<typeof SessionActivityEvent>;

export const SessionDeletedEvent = z.object({ sessionId: z.string() });
export type SessionDeletedEvent = z.infer<typeof SessionDeletedEvent>;

/** Says only which chat changed: the new mode is read from the server. */
export const SessionApprovalModeEvent = z.object({ sessionId: text(100) });
export type SessionApprovalModeEvent = z.infer<typeof SessionApprovalModeEvent>;

export const SessionSteeredEvent = z.object({ sessionId: text(100), runId: text(100), text: text(4000) });
export type SessionSteeredEvent = z.infer<typeof SessionSteeredEvent>;

/**
 * `at` may be any string: it is not checked to be a date.
 */
export const DevicePresenceEvent = z.object({ deviceId: z.string(), online: z.boolean(), at: z.string() });
export type DevicePresenceEvent = z.infer<typeof DevicePresenceEvent>;

/** `pending` counts the actions of paired computers that wait for the user. */
export const NodeApprovalEvent = z.object({
  pending: z.int().min(0).max(1000),
  sessionId: text(200).optional(),
  callId: text(200).optional(),
});
/**
 * A count outside the range isn't clamped: 1001 or 2.5 makes `parseAccountEvent` return null for
 * the whole event.
 */
export type NodeApprovalEvent = z.infer<typeof NodeApprovalEvent>;

/**
 * The summary may be empty, but the member must be there.
 */
export const ReminderDoneEvent = z.object({ sessionId: text(100), summary: z.string().max(200) });
export type ReminderDoneEvent = z.infer<typeof ReminderDoneEvent>;

/**
 * The loose object lets the ask keep members that aren't declared, such as a question's options.
 * The outer object still drops unknown ones.
 */
export const SwarmAskAccountEvent = z.object({
  sessionId: text(200),
  ask: z.looseObject({
    request_id: text(200),
    kind: z.enum(['approval', 'question']),
    swarm_run_id: text(100),
    member_id: text(200),
  }),
});
export type SwarmAskAccountEvent = z.infer<typeof SwarmAskAccountEvent>;

/**
 * `choice` and `via` may each be null or absent, so compare them with `== null`.
 */
export const SwarmAskDoneAccountEvent = z.object({
  sessionId: text(200),
  requestId: text(200),
  outcome: z.enum(['allowed', 'denied', 'answered', 'expired']),
  choice: z.string().max(100).nullish(),
  via: z.string().max(40).nullish(),
});
export type SwarmAskDoneAccountEvent = z.infer<typeof SwarmAskDoneAccountEvent>;

/**
 * Only `type` is checked. The other members of `event` arrive as sent and are typed `unknown`.
 */
export const SwarmAccountEvent = z.object({ sessionId: text(200), event: z.looseObject({ type: text(60) }) });
export type SwarmAccountEvent = z.infer<typeof SwarmAccountEvent>;

/**
 * `satisfies` checks that the keys are known kinds, yet leaves each schema its exact type, which
 * `AccountEventBodies` needs to infer the bodies. An annotation would widen them all to `ZodType`.
 */
export const ACCOUNT_EVENT_BODIES = {
  'session.activity': SessionActivityEvent,
  'session.deleted': SessionDeletedEvent,
  'session.approval_mode': SessionApprovalModeEvent,
  'session.steered': SessionSteeredEvent,
  'device.presence': DevicePresenceEvent,
  node_approval: NodeApprovalEvent,
  reminder_done: ReminderDoneEvent,
  'swarm.ask': SwarmAskAccountEvent,
  'swarm.ask.done': SwarmAskDoneAccountEvent,
  'swarm.event': SwarmAccountEvent,
} satisfies Partial<Record<AccountEventKind, z.ZodType>>;

/** The validated body of each kind that has one. */
export type AccountEventBodies = {
  /**
   * Follows the table by itself: a schema added there gives its kind a typed body here and lets
   * `parseAccountEvent` accept it.
   */
  [Kind in keyof typeof ACCOUNT_EVENT_BODIES]: z.infer<(typeof ACCOUNT_EVENT_BODIES)[Kind]>;
};

/** The validated body, or null when it breaks its record. */
export function parseAccountEvent<Kind extends keyof AccountEventBodies>(
  kind: Kind,
  body: unknown,
): AccountEventBodies[Kind] | null {
  // The mapped type ties each key to its own body, so that indexing with `Kind` gives a schema for
  // just that body instead of a union of them all.
  const bodies: { [K in keyof AccountEventBodies]: z.ZodType<AccountEventBodies[K]> } = ACCOUNT_EVENT_BODIES;
  // `safeParse` reports a mismatch instead of throwing and then leaves `data` undefined, which
  // becomes null. Each schema describes an object, so null can't be a valid body.
  return bodies[kind].safeParse(body).data ?? null;
}
