/*
 * Turns an event into a notice and keeps it with its run, or with the whole state when no run is
 * named. Repeats and overflow are handled in one place, which merging a snapshot uses too. An
 * unchanged list comes back as the same object, and callers rely on that to leave their state
 * alone.
 */
import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import { withRun } from './change';
import { swarmRunIdOf } from './ids';
import { str, swarmMs } from './read-values';
import type { Swarm, SwarmNotice } from './records';
import { NOTICE_KEEP, NOTICE_REPEAT_MS } from './words';

export function addNotice(state: Swarm, event: JsonRecord, now: number): Swarm {
  const runId = swarmRunIdOf(event);
  const notice = noticeIn(event, runId, now);
  // That a step was allowed by itself isn't worth a notice.
  if (!notice || /: allowed by Auto\.$/.test(notice.text)) return state;
  if (!runId) {
    const notices = withNotice(state.notices, notice);
    return notices === state.notices ? state : { ...state, notices };
  }
  // A run not heard of before comes into being here, with this notice as its first.
  return withRun(state, runId, (run) => {
    const notices = withNotice(run.notices, notice);
    return notices === run.notices ? run : { ...run, notices };
  });
}

/** Null without a text. */
export function noticeIn(event: JsonRecord, runId: string | null, now: number): SwarmNotice | null {
  const text = str(event.text);
  const level = event.level === 'warn' ? 'warn' : 'info';
  return text ? { level, text, at: swarmMs(event.at) ?? now, runId } : null;
}

/** The same list when it has the notice already. */
export function withNotice(notices: readonly SwarmNotice[], notice: SwarmNotice): readonly SwarmNotice[] {
  // The same text counts again once its times are at least `NOTICE_REPEAT_MS` apart.
  const isKnown = notices.some(
    ({ text, at }) => text === notice.text && Math.abs(at - notice.at) < NOTICE_REPEAT_MS,
  );
  return isKnown ? notices : [...notices, notice].slice(-NOTICE_KEEP);
}
