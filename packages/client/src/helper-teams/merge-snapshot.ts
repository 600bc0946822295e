// Brings in what the helper-team service answers for one run. Events are usually ahead of it, so what they settled stays.

import { isPlainRecord, isText, type JsonRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { depthIn, waitingOf } from './apply-event';
import { mergeApprovals } from './asks';
import { mergeBoard } from './board';
import { withMember, withRun } from './change';
import { closeLive } from './live-text';
import { mergeMessages, normalizeMessage } from './messages';
import { noticeIn, withNotice } from './notices';
import { num, str, swarmMs } from './read-values';
import type { Swarm, SwarmMember, SwarmRun } from './records';
import { applyScreen } from './screens';
import { isMemberActive, isSwarmRunActive, memberStatusOf, runStatusOf, stickyStatus } from './statuses';
import { parseTeamChoice } from './team-choice';
import { SWARM_MEMBER_KINDS, wordIn } from './words';

/** As the service sends it: nothing of it has been checked. */
export interface SwarmSnapshot {
  run?: unknown;
  members?: unknown;
  board?: unknown;
  messages?: unknown;
  notices?: unknown;
  approvals?: unknown;
  screens?: unknown;
}

/** Fails for a snapshot that is no such thing; without a run it changes nothing. */
export function mergeSnapshot(state: Swarm, snapshot: SwarmSnapshot, now = Date.now()): Swarm {
  const record = recordOf(snapshot.run);
  const { id } = record;
  if (!isText(id)) return state;
  // The whole snapshot goes through one `withRun`, each step taking the run that the step before
  // returned. `mergeRun` builds a new object, so a snapshot with a run id counts as a change even
  // if its values are the same.
  const merged = withRun(state, id, (before) => {
    let run = mergeRun(before, record);
    for (const member of entries(snapshot.members)) {
      // Throwing here leaves the caller's state as it was, because nothing is changed in place. A
      // record without an id is merely skipped.
      if (!isPlainRecord(member)) throw new TypeError('A helper of the snapshot is no record.');
      const memberId = str(member.id);
      if (memberId) run = withMember(run, memberId, (known) => mergeMember(known, member, now));
    }
    run = mergeBoard(run, entries(snapshot.board));
    // Messages without a numeric id come out of `normalizeMessage` as null and are dropped before
    // merging.
    run = mergeMessages(
      run,
      entries(snapshot.messages)
        .map(normalizeMessage)
        .filter((message) => message !== null),
    );
    run = mergeNotices(run, entries(snapshot.notices), now);
    // Unlike the other lists, approvals that are no array are passed over without an error, and
    // the known asks stay. An empty array is still handed to `mergeApprovals`.
    return Array.isArray(snapshot.approvals) ? mergeApprovals(run, snapshot.approvals, now) : run;
  });
  // Screens belong to the whole state and not to one run, so they follow once the run is in place.
  // The key is spread last and wins over a `node` inside the record.
  return Object.entries(recordOf(snapshot.screens)).reduce(
    (swarm, [node, screen]) => applyScreen(swarm, { ...recordOf(screen), node }, now),
    merged,
  );
}

function entries(list: unknown): unknown[] {
  // A missing list counts as empty; anything else that is no array fails the whole merge.
  if (list == null) return [];
  if (!Array.isArray(list)) throw new TypeError('The snapshot is malformed.');
  return list;
}

function mergeRun(run: SwarmRun, record: JsonRecord): SwarmRun {
  // The status is settled first because `finishedAt` depends on it.
  const status = runStatusOf(record.status, run.status);
  const updatedAt = swarmMs(record.updated_at);
  // What the record lacks keeps its known value. An active run has no end, even if the record
  // names one; otherwise the end is the record's, the known one or the time of the update, in that
  // order. Spending never falls: with 0.40 known, a snapshot that says 0.25 leaves 0.40.
  return {
    ...run,
    status,
    rootSessionId: str(record.root_session_id) ?? run.rootSessionId,
    budgetUsd: num(record.budget_usd) ?? run.budgetUsd,
    callId: str(record.call_id) ?? run.callId,
    title: str(record.title) ?? run.title,
    createdAt: swarmMs(record.created_at) ?? run.createdAt,
    finishedAt: isSwarmRunActive(status)
      ? null
      : (swarmMs(record.finished_at) ?? run.finishedAt ?? updatedAt),
    updatedAt: updatedAt ?? run.updatedAt,
    spentUsd: Math.max(run.spentUsd, num(record.spent_usd) ?? 0),
    choice: parseTeamChoice(record) ?? run.choice,
    loaded: true,
  };
}

function mergeMember(member: SwarmMember, record: JsonRecord, now: number): SwarmMember {
  const status = stickyStatus(member.status, memberStatusOf(record.status, member.status));
  // A parent of `root` isn't stored, since null already stands for the lead; the known parent
  // stays.
  const parentId = str(record.parent_id);
  const tool = recordOf(record.current_tool);
  const name = str(tool.name);
  // The tool count only grows, while cost and tokens follow the snapshot even downwards. The
  // current tool becomes a step only if no steps are known, so it can't double one. `waiting_on`
  // goes by the presence of its key: a null is passed on to `waitingOf`, a missing key keeps what
  // was known. Once the helper is no longer active its live text is emptied, and `closeLive` marks
  // the reply as ended so that `placeLive` can ignore pieces that arrive shortly after.
  return {
    ...member,
    status,
    kind: wordIn(SWARM_MEMBER_KINDS, record.kind) ?? member.kind,
    parentId: parentId && parentId !== 'root' ? parentId : member.parentId,
    sessionId: str(record.session_id) ?? member.sessionId,
    goal: str(record.goal) ?? member.goal,
    node: str(record.node) ?? member.node,
    model: str(record.model) ?? member.model,
    summary: str(record.summary) ?? member.summary,
    result: record.result ?? member.result,
    resultRef: record.result_ref ?? member.resultRef,
    boardItem: str(record.board_item) ?? member.boardItem,
    tier: str(record.tier) ?? member.tier,
    depth: depthIn(record) ?? member.depth,
    startedAt: swarmMs(record.started_at) ?? member.startedAt,
    finishedAt: swarmMs(record.finished_at) ?? member.finishedAt,
    toolCount: Math.max(member.toolCount, num(record.tool_count) ?? 0),
    costUsd: num(record.cost_usd) ?? member.costUsd,
    inputTokens: num(record.input_tokens) ?? member.inputTokens,
    outputTokens: num(record.output_tokens) ?? member.outputTokens,
    ...(name &&
      member.steps.length === 0 && {
        steps: [
          { name, args: isPlainRecord(tool.args) ? tool.args : null, preview: str(tool.preview), at: now },
        ],
      }),
    ...('waiting_on' in record && { waitingOn: waitingOf(record.waiting_on) }),
    ...(!isMemberActive(status) && {
      liveText: '',
      ...(member.livePos && { livePos: closeLive(member.livePos, now) }),
    }),
  };
}

function mergeNotices(run: SwarmRun, list: readonly unknown[], now: number): SwarmRun {
  // Entries without a text become null and are left out.
  const notices = list
    .map((entry) => noticeIn(recordOf(entry), run.id, now))
    .filter((notice) => notice !== null)
    .reduce((known, notice) => {
      const more = withNotice(known, notice);
      // Sorting after each addition keeps the earliest notice in front, where `withNotice` cuts
      // when the list is full. Sorting only at the end could drop newer ones.
      return more === known ? known : [...more].sort((a, b) => a.at - b.at);
    }, run.notices);
  // The same list means no news, so the run stays the same object.
  return notices === run.notices ? run : { ...run, notices };
}
