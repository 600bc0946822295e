// Brings an event of a chat's run into what the chat knows of its helper teams. Whatever an event lacks counts as not said;
// one that says nothing new gives the same state back.

import { isRecord, isText, type JsonRecord, recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { isInternalTool } from '../transcript/tool-descriptions';
import { applyEnding, applyRequest } from './asks';
import { mergeBoard } from './board';
import { withMember, withRun } from './change';
import { memberIdOf, runIdOf, swarmRunIdOf } from './ids';
import { closeLive, placeLive } from './live-text';
import { mergeMessages, normalizeMessage } from './messages';
import { addNotice } from './notices';
import { num, str, swarmMs } from './read-values';
import type { Swarm, SwarmMember, SwarmRun, SwarmStep, SwarmWaitingOn } from './records';
import { parseRunStep } from './run-step';
import { applyScreen } from './screens';
import { isMemberActive, isSwarmRunActive, memberStatusOf, runStatusOf, stickyStatus } from './statuses';
import { parseTeamChoice } from './team-choice';
import { LIVE_TEXT_MAX, STEP_KEEP, SWARM_MEMBER_KINDS, wordIn } from './words';

/**
 * An unknown `type` returns the very same state object. `now` is passed on to the handlers that
 * stamp times, so the stamps made for one event agree.
 */
export function applySwarmEvent(state: Swarm, type: string, body: unknown, now = Date.now()): Swarm {
  const event = recordOf(body);
  // Helper events name their run through `runIdOf`, swarm events through `swarmRunIdOf`. The
  // latter may find no id, and then `inRun` leaves the state as it is.
  const inMember = (change: (member: SwarmMember) => SwarmMember) =>
    withRun(state, runIdOf(event), (run) => withMember(run, memberIdOf(event), change));
  const inRun = (change: (run: SwarmRun) => SwarmRun) => {
    const id = swarmRunIdOf(event);
    return id ? withRun(state, id, change) : state;
  };
  switch (type) {
    case 'subagent.start':
      return startHelper(state, event, now);
    case 'subagent.tool':
      // Starts and ends must skip internal tools alike. If only the start were skipped, `endTool`
      // would find no open step and append a finished one for the hidden tool.
      return isInternalTool(toolIn(event)) ? state : inMember((member) => startTool(member, event, now));
    case 'subagent.tool_done':
      return isInternalTool(toolIn(event)) ? state : inMember((member) => endTool(member, event, now));
    case 'subagent.text':
      return isText(event.delta) ? inMember((member) => addText(member, event, now)) : state;
    case 'subagent.complete':
      return inMember((member) => complete(member, event, now));
    case 'swarm.run':
      // One event can speak of the run and of one of its helpers. The run's own fields come first,
      // then the helper is changed inside that result; without a text id for the member, the
      // second step hands the run back.
      return inRun((run) => changeHelper(changeRun(run, event, now), recordOf(event.member), now));
    case 'swarm.board':
      return isText(recordOf(event.item).id) ? inRun((run) => mergeBoard(run, [event.item])) : state;
    case 'swarm.message': {
      const message = normalizeMessage(event.message);
      return message ? inRun((run) => mergeMessages(run, [message])) : state;
    }
    case 'swarm.screen':
      return applyScreen(state, event, now);
    case 'swarm.notice':
      return addNotice(state, event, now);
    case 'approval.request':
      return applyRequest(state, event, now);
    case 'approval.responded':
    case 'approval.expired':
      return applyEnding(state, type, event, now);
    default:
      return state;
  }
}

// Helpers

/** What every event of a helper may say of it. */
export function memberFields(member: SwarmMember, event: JsonRecord): SwarmMember {
  // Goal and parent keep the first value known, the other fields take the latest one said. What
  // the event leaves out falls back to the member's value, so nothing known is erased here.
  const order = num(event.task_index);
  return {
    ...member,
    goal: member.goal || textOf(event.goal),
    parentId: member.parentId ?? str(event.parent_id),
    sessionId: str(event.child_session_id) ?? member.sessionId,
    node: str(event.node) ?? member.node,
    boardItem: str(event.board_item) ?? member.boardItem,
    model: str(event.model) ?? member.model,
    depth: depthIn(event) ?? member.depth,
    order: order ?? member.order,
  };
}

/** The server counts from the lead, the screens from its helpers. */
export function depthIn(record: JsonRecord): number | null {
  const depth = num(record.depth);
  // A told depth of 3 becomes 2, while 1 and 0 both become 0. Null means that no depth was told,
  // so callers keep the one they have.
  return depth === null ? null : Math.max(0, depth - 1);
}

function startHelper(state: Swarm, event: JsonRecord, now: number): Swarm {
  const startedAt = swarmMs(event.started_at) ?? now;
  return withRun(state, runIdOf(event), (before) => {
    const run = withMember(before, memberIdOf(event), (member) => ({
      ...memberFields(member, event),
      status: stickyStatus(member.status, 'running'),
      startedAt: member.startedAt ?? startedAt,
    }));
    // A helper that starts shows that an interrupted run goes on again. Any other run status
    // stays, and `createdAt` is filled in only when still unknown.
    const status = run.status === 'interrupted' ? 'running' : run.status;
    return { ...run, createdAt: run.createdAt ?? startedAt, status };
  });
}

const toolIn = ({ tool_name }: JsonRecord) => str(tool_name) ?? 'tool';

/**
 * Drops the oldest steps beyond the limit. `toolCount` is kept apart from the list for that
 * reason: its length stops growing at `STEP_KEEP`.
 */
const keptSteps = (steps: readonly SwarmStep[]) => steps.slice(-STEP_KEEP);

/**
 * Without a position this yields a falsy value, and spreading that adds no field, so the member's
 * `livePos` stays as it was.
 */
const closedPos = ({ livePos }: SwarmMember, now: number) => livePos && { livePos: closeLive(livePos, now) };

function startTool(member: SwarmMember, event: JsonRecord, now: number): SwarmMember {
  const callId = str(event.tool_call_id);
  const step: SwarmStep = {
    name: toolIn(event),
    args: isRecord(event.args) ? event.args : null,
    preview: str(event.preview),
    at: now,
    ...(callId && { callId }),
  };
  // With a call id, a repeat is looked for among all the kept steps. Without one, just the last
  // step can tell: the same call twice in a row counts once, but A, B, A makes three steps.
  const isRepeat = callId
    ? member.steps.some((known) => known.callId === callId)
    : isSameStep(member.steps.at(-1), step);
  // The count does not go down. From 4, a new step gives 5; if the event says 7 it becomes 7, and
  // if it says 3 it stays 5.
  const count = member.toolCount + (isRepeat ? 0 : 1);
  // Only a queued member is moved to running, so a late tool event does not revive one that has
  // ended. Live text is cleared for a new step alone, since a repeat must not wipe text that
  // arrived after the first telling.
  return {
    ...memberFields(member, event),
    toolCount: Math.max(num(event.tool_count) ?? 0, count),
    status: member.status === 'queued' ? 'running' : member.status,
    startedAt: member.startedAt ?? now,
    ...(!isRepeat && { steps: keptSteps([...member.steps, step]), liveText: '', ...closedPos(member, now) }),
  };
}

/**
 * Arguments are compared as JSON text, so the order of their keys counts. A missing first step
 * equals nothing, because a step has a name.
 */
const isSameStep = (a: SwarmStep | undefined, b: SwarmStep) =>
  a?.name === b.name && a.preview === b.preview && JSON.stringify(a.args) === JSON.stringify(b.args);

function endTool(member: SwarmMember, event: JsonRecord, now: number): SwarmMember {
  const name = toolIn(event);
  const callId = str(event.tool_call_id);
  const end = {
    done: true as const,
    isError: event.is_error === true,
    result: str(event.preview),
    durationMs: num(event.duration_ms),
    endAt: now,
  };
  // A call id finds its step even when that is done, which lets the next check spot a second
  // ending. Without an id, the newest open step of that name is taken.
  const found = member.steps.findLast((step) =>
    callId ? step.callId === callId : step.name === name && !step.done,
  );
  // The first ending stands: a repeated one changes neither the result nor `endAt`.
  if (found?.done) return member;
  // An ending whose start is not among the kept steps adds a step that is already done. If its
  // start comes later with the same call id, `startTool` treats it as a repeat.
  const steps = found
    ? member.steps.map((step) => (step === found ? { ...step, ...end } : step))
    : keptSteps([
        ...member.steps,
        { name, args: null, preview: null, at: now, ...(callId && { callId }), ...end },
      ]);
  return { ...memberFields(member, event), steps };
}

const isPlace = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) >= 0;

function addText(member: SwarmMember, event: JsonRecord, now: number): SwarmMember {
  // `complete` empties the live text, so text that trails in after the end must not fill it again.
  if (!isMemberActive(member.status)) return member;
  const { gen, at } = event;
  const delta = textOf(event.delta);
  // Without a usable place the text is simply appended and cut to its tail. An earlier `livePos`
  // no longer fits such text and is set to null.
  if (!isPlace(gen) || !isPlace(at)) {
    const liveText = (member.liveText + delta).slice(-LIVE_TEXT_MAX);
    return { ...memberFields(member, event), liveText, ...(member.livePos && { livePos: null }) };
  }
  const piece = { gen, at, delta, dropped: event.dropped === true, now };
  const placed = placeLive(member.liveText, member.livePos, piece);
  // When `placeLive` returns nothing, the member is returned untouched, without even the general
  // fields of the event.
  return placed ? { ...memberFields(member, event), liveText: placed.text, livePos: placed.pos } : member;
}

function complete(member: SwarmMember, event: JsonRecord, now: number): SwarmMember {
  const seconds = num(event.duration_seconds);
  const ms = seconds === null ? null : seconds * 1000;
  // The end is worked out from the start where possible: a start at 10000 and 2.5 seconds give
  // 12500. With no known start, the end is `now`, and the start is counted back from it: 50000
  // minus 2500 gives 47500. A `finishedAt` already known is kept.
  const ended = member.startedAt !== null && ms !== null ? member.startedAt + ms : now;
  const finishedAt = member.finishedAt ?? ended;
  // A member already marked stopped stays so when the ending merely says interrupted. Cost and
  // tokens told here replace the earlier figures, even by lower ones, unlike in `changeHelper`.
  const status = memberStatusOf(event.status, 'done');
  return {
    ...memberFields(member, event),
    finishedAt,
    startedAt: member.startedAt ?? (ms === null ? null : finishedAt - ms),
    status: member.status === 'stopped' && status === 'interrupted' ? 'stopped' : status,
    summary: str(event.summary) ?? member.summary,
    costUsd: num(event.cost_usd) ?? member.costUsd,
    inputTokens: num(event.input_tokens) ?? member.inputTokens,
    outputTokens: num(event.output_tokens) ?? member.outputTokens,
    toolCount: Math.max(member.toolCount, num(event.tool_count) ?? 0),
    liveText: '',
    ...closedPos(member, now),
    waitingOn: null,
  };
}

// The run

function changeRun(run: SwarmRun, event: JsonRecord, now: number): SwarmRun {
  // Worked out before the rest because `finishedAt` depends on it: an active run has no end, so
  // one that resumes loses its old one.
  const status = runStatusOf(event.status, run.status);
  // Spending and the number of members can only rise, so an older event arriving late does not
  // lower them. Title and budget follow the latest word.
  return {
    ...run,
    status,
    title: str(event.title) ?? run.title,
    budgetUsd: num(event.budget_usd) ?? run.budgetUsd,
    spentUsd: Math.max(run.spentUsd, num(event.spent_usd) ?? 0),
    membersCount: Math.max(run.membersCount, num(event.members_count) ?? 0),
    createdAt: run.createdAt ?? swarmMs(event.created_at) ?? now,
    updatedAt: now,
    finishedAt: isSwarmRunActive(status) ? null : (swarmMs(event.finished_at) ?? run.finishedAt ?? now),
    callId: run.callId ?? str(event.call_id),
    rootSessionId: run.rootSessionId ?? str(event.root_session_id),
    choice: parseTeamChoice(event) ?? run.choice,
  };
}

/** Steps told in words come in bursts, of which the first says enough. */
const STEP_REST_MS = 1500;

function changeHelper(run: SwarmRun, record: JsonRecord, now: number): SwarmRun {
  // The root record is not kept as a helper. Accordingly, a parent called `root` is turned into
  // null below.
  if (!isText(record.id) || record.kind === 'root') return run;
  return withMember(run, record.id, (member) => {
    const parentId = str(record.parent_id);
    // `waiting_on` works by presence: a missing key leaves the old value, while a null clears it.
    // `withToldStep` gets the member as it was before this change, so an event that ends a helper
    // can still add its last step.
    return {
      ...member,
      kind: wordIn(SWARM_MEMBER_KINDS, record.kind) ?? member.kind,
      goal: member.goal || textOf(record.goal),
      node: str(record.node) ?? member.node,
      boardItem: str(record.board_item) ?? member.boardItem,
      tier: str(record.tier) ?? member.tier,
      parentId: member.parentId ?? (parentId === 'root' ? null : parentId),
      depth: depthIn(record) ?? member.depth,
      status: stickyStatus(member.status, memberStatusOf(record.status, member.status)),
      costUsd: Math.max(member.costUsd, num(record.cost_usd) ?? 0),
      inputTokens: Math.max(member.inputTokens, num(record.input_tokens) ?? 0),
      outputTokens: Math.max(member.outputTokens, num(record.output_tokens) ?? 0),
      startedAt: member.startedAt ?? now,
      ...('waiting_on' in record && { waitingOn: waitingOf(record.waiting_on) }),
      steps: withToldStep(member, record.step, now),
    };
  });
}

function withToldStep({ steps, status }: SwarmMember, text: unknown, now: number) {
  if (!isText(text) || !isMemberActive(status)) return steps;
  const step = parseRunStep(text, now);
  const last = steps.at(-1);
  // The last step may hold the raw text as its preview or name, or may match what the text parses
  // to; either way nothing is new.
  const isRepeat =
    last?.preview === text ||
    last?.name === text ||
    (last?.name === step.name && last.preview === step.preview);
  // The pause is measured from the last kept step, whatever its source. After one at 10000, a text
  // at 11499 is dropped and one at 11500 is added.
  return isRepeat || (last && now - last.at < STEP_REST_MS) ? steps : keptSteps([...steps, step]);
}

export function waitingOf(value: unknown): SwarmWaitingOn | null {
  // The default covers a missing `until`, so the result has null there rather than undefined.
  // Without a text `kind` there is nothing to wait on.
  const { kind, detail, until = null } = recordOf(value);
  return isText(kind) ? { kind, detail: str(detail), until } : null;
}
