// The user's own cloud instance: its states, what it reports about its activity, and when it may go to sleep.

import { z } from 'zod';
import { DateTime } from '../values/fields';

export const InstanceStatus = z.enum(['provisioning', 'running', 'waking', 'draining', 'asleep', 'error']);
export type InstanceStatus = z.infer<typeof InstanceStatus>;

const Count = z.int().min(0);

export const ActivitySnapshot = z.object({
  instanceId: z.string(),
  /** When the snapshot was taken. */
  at: DateTime,
  lastUserActivityAt: DateTime.nullable(),
  activeRuns: Count,
  activeSubagents: Count,
  backgroundProcesses: Count,
  kanbanRunning: Count,
  browserBusy: z.boolean(),
  voiceOpen: z.boolean(),
  /** The next scheduled wake-up. */
  nextCronFireAt: DateTime.nullable(),
  pinnedAwakeUntil: DateTime.nullable(),
  nextWakeKind: z.enum(['wake_me', 'cron']).nullish(),
  helpers: z.object({ live: Count, parked: Count }).optional(),
  boot: z
    .record(z.string(), z.union([z.number(), z.boolean(), z.null(), z.record(z.string(), z.number())]))
    .optional(),
});
export type ActivitySnapshot = z.infer<typeof ActivitySnapshot>;

export const STALE_AFTER_MS = 18_000_000;
export const CRON_GUARD_MS = 600_000;

interface StalenessOptions {
  /** Parked helpers don't keep the instance awake. */
  parkedMaySleep?: boolean;
}

/** The next scheduled wake-up, in epoch milliseconds. */
export function nextFire(snapshot: ActivitySnapshot): { at: number; kind: 'wake_me' | 'cron' } | null {
  const at = Date.parse(snapshot.nextCronFireAt ?? '');
  if (Number.isNaN(at)) return null;
  return { at, kind: snapshot.nextWakeKind === 'wake_me' ? 'wake_me' : 'cron' };
}

/** How many sub-agents keep the instance awake. */
export function liveSubagents(snapshot: ActivitySnapshot, options: StalenessOptions = {}): number {
  const { helpers, activeSubagents } = snapshot;
  if (!helpers) return activeSubagents;
  const { live, parked } = helpers;
  return options.parkedMaySleep
    ? Math.max(0, live, activeSubagents - parked)
    : Math.max(0, live + parked, activeSubagents);
}

type AwakeReason =
  | 'no_activity_record'
  | 'recent_user_activity'
  | 'active_runs'
  | 'active_subagents'
  | 'background_processes'
  | 'kanban_running'
  | 'browser_busy'
  | 'voice_open'
  | 'pinned_awake'
  | 'cron_due'
  | 'wake_due';

/** Whether an idle instance may be put to sleep, and what keeps it awake if not. Times are epoch milliseconds. */
export function isStale(
  snapshot: ActivitySnapshot,
  now: number,
  otherActivityAt?: number,
  staleAfterMs = STALE_AFTER_MS,
  cronGuardMs = CRON_GUARD_MS,
  options: StalenessOptions = {},
): { stale: boolean; reasons: AwakeReason[] } {
  const userActivityAt = snapshot.lastUserActivityAt ? Date.parse(snapshot.lastUserActivityAt) : 0;
  // NaN when the date can't be read. That counts as "no record" too.
  const lastActivityAt = Math.max(userActivityAt, otherActivityAt ?? 0);
  const fire = nextFire(snapshot);

  const checks: [AwakeReason, boolean][] = [
    ['no_activity_record', !lastActivityAt],
    ['recent_user_activity', Boolean(lastActivityAt) && now - lastActivityAt < staleAfterMs],
    ['active_runs', snapshot.activeRuns > 0],
    ['active_subagents', liveSubagents(snapshot, options) > 0],
    ['background_processes', snapshot.backgroundProcesses > 0],
    ['kanban_running', snapshot.kanbanRunning > 0],
    ['browser_busy', snapshot.browserBusy],
    ['voice_open', snapshot.voiceOpen],
    ['pinned_awake', Date.parse(snapshot.pinnedAwakeUntil ?? '') > now],
    [fire?.kind === 'wake_me' ? 'wake_due' : 'cron_due', fire !== null && fire.at <= now + cronGuardMs],
  ];
  const reasons = checks.filter(([, holds]) => holds).map(([reason]) => reason);
  return { stale: reasons.length === 0, reasons };
}
