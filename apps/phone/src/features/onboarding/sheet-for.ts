import type { StoreState } from '#/state/account/account-store';

type Account = Pick<StoreState, 'sessions' | 'sessionsLoaded' | 'settings' | 'fromCache'>;

/** Whether somebody begins with this account. Null until the server has said enough. */
export function isNewcomer({ sessions, sessionsLoaded, settings, fromCache }: Account): boolean | null {
  if (sessions.length > 0) return false;
  if (!sessionsLoaded || !settings || fromCache) return null;
  return settings.onboarding?.seenAt === null;
}

interface Occasion {
  newcomer: boolean | null;
  /** The newcomer has said what to help with, or would rather not. */
  answered: boolean;
  /** Somebody wants to see the tips. */
  asked: boolean;
  /** This phone has shown them before. */
  seen: boolean;
  /** Nobody is in the middle of something. */
  atRest: boolean;
}

/** What to show now: newcomers are asked what they want help with, everybody else sees the tips once. */
export function sheetFor({ newcomer, answered, asked, seen, atRest }: Occasion): 'interests' | 'tips' | null {
  const isNew = newcomer === true && !answered;
  const comesByItself = atRest && newcomer !== null && (isNew || !seen);
  if (!asked && !comesByItself) return null;
  return isNew ? 'interests' : 'tips';
}
