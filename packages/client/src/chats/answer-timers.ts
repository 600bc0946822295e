// The countdown of a pending approval: its server allows the action once when nobody has answered in time. The
// phone reads the state now and then and works out what to show between two reads. Times are milliseconds.

/** After so long without activity, a visible approval no longer counts as being read. */
export const READ_IDLE_MS = 4000;

export interface AnswerTimerState {
  enabled: boolean;
  /** How long a card stays paused after the server last saw a hold. */
  holdMs: number;
  cards: AnswerTimerCard[];
}

export interface AnswerTimerCard {
  /** The approval's request id. */
  id: string;
  /** The whole countdown. */
  seconds: number;
  paused: boolean;
  remainingMs: number;
  /** Why the approval never counts down but waits for the user. */
  floor?: string;
  /** Counts down even when the timer is off. */
  forced?: boolean;
}

/** What is left of a card's countdown, read at `readAt`; `heldUntil` ends the caller's own hold. */
export function shownRemaining(
  { paused, remainingMs }: Pick<AnswerTimerCard, 'paused' | 'remainingMs'>,
  readAt: number,
  holdMs: number,
  now: number,
  heldUntil = 0,
): number {
  const countsFrom = Math.max(readAt, paused ? readAt + holdMs : 0, heldUntil);
  return Math.max(0, remainingMs - Math.max(0, now - countsFrom));
}

export const countdownSeconds = (ms: number) => Math.max(0, Math.ceil(ms / 1000));

interface ApprovalView {
  visible: boolean;
  onScreen: boolean;
  focusInside: boolean;
  now: number;
  lastActivity: number;
}

export const isReading = ({ visible, onScreen, focusInside, now, lastActivity }: ApprovalView) =>
  visible && onScreen && (focusInside || now - lastActivity < READ_IDLE_MS);

interface HelperTimer {
  counting?: boolean;
  paused: boolean;
  remainingMs?: number;
  /** By the server's clock. */
  endsAt?: number;
}

/** What is left of a helper team's timer; null when nothing counts down. */
export function helperRemaining(
  timer: HelperTimer,
  readAt: number,
  now: number,
  serverNow?: number,
): number | null {
  const counts = timer.counting ?? !timer.paused;
  const left = counts ? leftWhenRead(timer, serverNow) : null;
  return left === null ? null : Math.max(0, left - Math.max(0, now - readAt));
}

function leftWhenRead({ remainingMs, endsAt }: HelperTimer, serverNow?: number): number | null {
  if (remainingMs !== undefined && Number.isFinite(remainingMs)) return remainingMs;
  return typeof endsAt === 'number' && serverNow !== undefined ? Math.max(0, endsAt - serverNow) : null;
}

const FLOORS = ['money', 'org', 'guardian', 'password', 'delete', 'instructions'] as const;
type FloorReason = (typeof FLOORS)[number] | 'other';

export const floorReason = (floor: string): FloorReason => FLOORS.find((known) => known === floor) ?? 'other';
