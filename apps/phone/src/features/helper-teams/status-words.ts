import type { MemberStatus } from '@ruvo/client/helper-teams/words';

/** For helpers and for their run. */
export const STATUS_WORDS: Record<MemberStatus, string> = {
  queued: 'Waiting to start',
  running: 'Working',
  waiting: 'Waiting',
  done: 'Done',
  failed: 'Didn’t finish',
  stopped: 'Stopped',
  interrupted: 'Interrupted',
};
