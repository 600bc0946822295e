import type { Trigger } from './triggers';

export const AUTOMATION_KINDS = ['reminder', 'agent', 'run_spec'] as const;
export const AUTOMATION_STATES = ['active', 'paused', 'done', 'error'] as const;
export const AUTOMATION_RUN_STATUSES = [
  'queued',
  'waking',
  'running',
  'ok',
  /** Finished, with nothing new to tell. */
  'silent',
  'needs_input',
  'failed',
  'missed',
  'skipped',
  'cancelled',
] as const;
/** Of a run that can still be stopped. */
export const LIVE_RUN_STATUSES = ['queued', 'waking', 'running', 'needs_input'] as const;

/** The account events that tell of changes to calendar, todos and automations. */
export const TIME_EVENT_KINDS = [
  'calendar.changed',
  'todo.changed',
  'automation.changed',
  'automation.run',
] as const;

/** For so long, a run that was missed is made up for. */
export const ONE_TIME_CATCH_UP_MS = 12 * 3_600_000;

type AutomationRunStatus = (typeof AUTOMATION_RUN_STATUSES)[number];
export type Delivery = 'app' | 'telegram' | 'whatsapp' | 'email';

export interface Automation {
  id: string;
  name: string;
  kind: (typeof AUTOMATION_KINDS)[number];
  icon: string | null;
  trigger: Trigger;
  /** A reminder has a text, a task for the assistant a prompt. */
  action: { text?: string; prompt?: string; deliver?: Delivery };
  showOnCalendar: boolean;
  color: string | null;
  maxRuns: number | null;
  /** Whether a run that couldn't happen in time is made up for. */
  catchUp: boolean;
  state: (typeof AUTOMATION_STATES)[number];
  /** When it fires, in words. */
  triggerText: string;
  nextRunAt: string | null;
  lastRunAt: string | null;
  lastStatus: AutomationRunStatus | null;
  lastSummary: string | null;
  error: string | null;
  runCount: number;
}

export interface AutomationRun {
  id: string;
  status: AutomationRunStatus;
  scheduledFor: string | null;
  firedAt: string | null;
  summary: string | null;
  error: string | null;
  sessionId: string | null;
}

/** A planned run, as it stands in the calendar. */
export interface AutomationOccurrence {
  automationId: string;
  at: string;
  name: string;
}

export const isLiveRun = (status?: string | null) => LIVE_RUN_STATUSES.some((live) => live === status);

/** Whether missed runs are made up for when nobody said so: always. */
export const defaultCatchUp = (_type: Trigger['type']) => true;
