/*
 * Turns status words from outside into those used here, and tells active from ended. A word that
 * isn't known leaves the fallback or the old status standing.
 */
import {
  type MemberStatus,
  type RunStatus,
  SWARM_MEMBER_STATUSES,
  SWARM_RUN_STATUSES,
  TERMINAL_STATUSES,
  wordIn,
} from './words';

/**
 * Known statuses map to themselves, and other spellings fold into them, such as 'timed_out' into
 * 'failed'.
 */
const SERVER_WORDS = new Map<string, MemberStatus>([
  ...SWARM_MEMBER_STATUSES.map((status): [string, MemberStatus] => [status, status]),
  ['completed', 'done'],
  ['complete', 'done'],
  ['success', 'done'],
  ['ok', 'done'],
  ['partial', 'done'],
  ['error', 'failed'],
  ['timeout', 'failed'],
  ['timed_out', 'failed'],
  ['blocked', 'failed'],
  ['cancelled', 'stopped'],
  ['canceled', 'stopped'],
  ['killed', 'stopped'],
  ['pending', 'queued'],
]);

/**
 * Case doesn't matter: 'OK' gives 'done'.
 */
export const memberStatusOf = (word: unknown, fallback: MemberStatus): MemberStatus =>
  (typeof word === 'string' && SERVER_WORDS.get(word.toLowerCase())) || fallback;

export const runStatusOf = (value: unknown, old: RunStatus): RunStatus =>
  wordIn(SWARM_RUN_STATUSES, value) ?? old;

/**
 * Whatever isn't listed as terminal counts as active, including a status added later.
 */
export const isMemberActive = (status: MemberStatus) => wordIn(TERMINAL_STATUSES, status) === undefined;
export const isSwarmRunActive: (status: RunStatus) => boolean = isMemberActive;

/** What has ended doesn't begin again. */
export const stickyStatus = (old: MemberStatus, next: MemberStatus): MemberStatus =>
  !isMemberActive(old) && isMemberActive(next) ? old : next;
