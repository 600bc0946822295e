// Which notifications a user wants, and when. Clients edit the record one scope at a time; whoever sends a
// notification asks the rules below.

import { z } from 'zod';
import { isValidTimezone } from '../time/time-zone';
import { text } from '../values/fields';
import { partialPatch } from '../values/partial-patch';

export const NOTIFY_EVENTS = ['done', 'question', 'approval'] as const;
export const NOTIFY_DEVICE_EVENTS = [
  'devicePaired',
  'deviceRemoved',
  'computerOffline',
  'workMoved',
  'computerAttention',
] as const;
type NotifyEvent = (typeof NOTIFY_EVENTS)[number] | (typeof NOTIFY_DEVICE_EVENTS)[number];

const Id = text(200);
const ClockTime = z.string().regex(/^([01]\d|2[0-3]):[0-5]\d$/);
const Previews = z.enum(['show', 'hide']);
const Overrides = z.record(Id, z.boolean());

export const NotifyQuiet = z.object({
  on: z.boolean(),
  start: ClockTime,
  end: ClockTime,
  tz: z.string().max(80).nullable(),
});
export type NotifyQuiet = z.infer<typeof NotifyQuiet>;

const EventSwitches = z.object({
  done: z.boolean(),
  question: z.boolean(),
  approval: z.boolean(),
  devicePaired: z.boolean().default(true),
  deviceRemoved: z.boolean().default(true),
  computerOffline: z.boolean().default(true),
  workMoved: z.boolean().default(true),
  computerAttention: z.boolean().default(true),
} satisfies Record<NotifyEvent, z.ZodType<boolean>>);

const MUTED_DEVICES_MAX = 100;

export const NotifyPrefs = z.object({
  on: z.boolean(),
  events: EventSwitches,
  workspaces: Overrides,
  projects: Overrides,
  chats: Overrides,
  previews: Previews.default('hide'),
  quiet: NotifyQuiet.nullable().default(null),
  mutedDevices: z.array(Id).max(MUTED_DEVICES_MAX).default([]),
});
export type NotifyPrefs = z.infer<typeof NotifyPrefs>;

export const DEFAULT_NOTIFY_PREFS: NotifyPrefs = {
  on: true,
  events: {
    done: true,
    question: true,
    approval: true,
    devicePaired: true,
    deviceRemoved: true,
    computerOffline: true,
    workMoved: true,
    computerAttention: true,
  },
  workspaces: {},
  projects: {},
  chats: {},
  previews: 'hide',
  quiet: null,
  mutedDevices: [],
};

/** The most overrides that one map keeps. */
export const NOTIFY_OVERRIDES_MAX = 2000;

export const NotifyPrefPatch = z.discriminatedUnion('scope', [
  z.object({
    scope: z.literal('global'),
    on: z.boolean().optional(),
    events: partialPatch(EventSwitches).optional(),
    previews: Previews.optional(),
    quiet: NotifyQuiet.nullable().optional(),
  }),
  z.object({
    scope: z.enum(['workspace', 'project', 'chat']),
    id: Id,
    /** Null removes the override. */
    on: z.boolean().nullable(),
  }),
  z.object({ scope: z.literal('device'), id: Id, muted: z.boolean() }),
]);
export type NotifyPrefPatch = z.infer<typeof NotifyPrefPatch>;

/** Where a notification comes from. */
interface NotifyScope {
  sessionId?: string | null;
  projectId?: string | null;
  workspaceId?: string | null;
}

/** The kinds that are delivered during quiet hours too. */
export const QUIET_EXEMPT_KINDS: ReadonlySet<string> = new Set([
  'session_input',
  'helper_input',
  'node_approval',
  'approval',
  'automation_needs_input',
  'device_paired',
  'device_removed',
  'computer_attention',
  'payment_completed',
  'payment_request',
]);

/** The switch that decides for a scope: the nearest override, else the global one. */
export function notifyScopeOn(
  prefs: NotifyPrefs | null,
  { sessionId, projectId, workspaceId }: NotifyScope,
): { on: boolean; from: 'chat' | 'project' | 'workspace' | 'global' } {
  const { on, chats, projects, workspaces } = prefs ?? DEFAULT_NOTIFY_PREFS;
  const levels = [
    { from: 'chat', on: override(chats, sessionId) },
    { from: 'project', on: override(projects, projectId) },
    { from: 'workspace', on: override(workspaces, workspaceId) },
  ] as const;
  for (const level of levels) if (level.on !== undefined) return { on: level.on, from: level.from };
  return { on, from: 'global' };
}

const override = (overrides: Record<string, boolean>, id: string | null | undefined) =>
  id && Object.hasOwn(overrides, id) ? overrides[id] : undefined;

export function notifyAllowed(prefs: NotifyPrefs | null, event: NotifyEvent, scope: NotifyScope): boolean {
  if ((prefs ?? DEFAULT_NOTIFY_PREFS).events[event] === false) return false;
  // News about the user's devices concerns security: only its own switch silences it.
  if (NOTIFY_DEVICE_EVENTS.some((deviceEvent) => deviceEvent === event)) return true;
  return notifyScopeOn(prefs, scope).on;
}

const OVERRIDES_OF = { workspace: 'workspaces', project: 'projects', chat: 'chats' } as const;

export function applyNotifyPatch(prefs: NotifyPrefs, patch: NotifyPrefPatch): NotifyPrefs {
  if (patch.scope === 'global') {
    return {
      ...prefs,
      on: patch.on ?? prefs.on,
      events: { ...prefs.events, ...patch.events },
      previews: patch.previews ?? prefs.previews,
      quiet: patch.quiet === undefined ? prefs.quiet : patch.quiet,
    };
  }
  if (patch.scope === 'device') {
    const others = (prefs.mutedDevices ?? []).filter((id) => id !== patch.id);
    return { ...prefs, mutedDevices: patch.muted ? [...others, patch.id].slice(-MUTED_DEVICES_MAX) : others };
  }
  const map = OVERRIDES_OF[patch.scope];
  return { ...prefs, [map]: withOverride(prefs[map], patch.id, patch.on) };
}

/** The entries stand oldest first; the one that is set becomes the newest. */
function withOverride(overrides: Record<string, boolean>, id: string, on: boolean | null) {
  const others = Object.entries(overrides).filter(([other]) => other !== id);
  if (on === null) return Object.fromEntries(others.slice(-NOTIFY_OVERRIDES_MAX));
  // An object lists keys that look like numbers first, however new they are. So the oldest entries are dropped before
  // the new one is added.
  return Object.fromEntries([...others.slice(1 - NOTIFY_OVERRIDES_MAX), [id, on]]);
}

const EVENT_OF_KIND = new Map<string, NotifyEvent>([
  ['session_done', 'done'],
  ['automation_done', 'done'],
  ['automation_failed', 'done'],
  ['reminder_done', 'done'],
  ['watch_done', 'done'],
  ['session_input', 'approval'],
  ['node_approval', 'approval'],
  ['automation_needs_input', 'question'],
  ['helper_input', 'approval'],
  ['device_paired', 'devicePaired'],
  ['device_removed', 'deviceRemoved'],
  ['computer_offline', 'computerOffline'],
  ['work_moved', 'workMoved'],
  ['computer_attention', 'computerAttention'],
]);

/** The switch that a kind of notification belongs to. */
export function notifyEventOf(kind: string, subKind?: string | null): NotifyEvent | null {
  if (kind === 'helper_input' && subKind === 'question') return 'question';
  return EVENT_OF_KIND.get(kind) ?? null;
}

/** Whether an instant (epoch milliseconds) falls into the quiet hours of the user's own clock. */
export function inQuietHours(quiet: NotifyQuiet | null, at: number, fallbackZone?: string | null): boolean {
  if (!quiet?.on || quiet.start === quiet.end) return false;
  const { start, end } = quiet;
  const time = clockTime(at, quiet.tz || fallbackZone || 'UTC');
  return start < end ? time >= start && time < end : time >= start || time < end;
}

const clockTime = (at: number, zone: string) =>
  new Intl.DateTimeFormat('en-GB', {
    timeZone: isValidTimezone(zone) ? zone : 'UTC',
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
  }).format(at);
