// Moves the turn of a run in progress forward by one event. An event without news returns the very same turn.

import { isText, type JsonRecord, recordOf } from '@ruvo/protocol/values/json-record';
import type { ChatEvent } from '../chats/chat-events';
import { answerApproval, askApproval, closeApprovals, expireApproval } from './approval-answers';
import { settle, withoutLiveState } from './end-turn';
import { begunBy } from './followed-run';
import { addText, completeMessage } from './live-text';
import { endTool, startTool } from './live-tools';
import { isContextFull } from './markers';
import { cancelRun, completeRun, failRun } from './run-end';
import { sameOr } from './same-or';
import { runningSteps } from './step-index';
import { applyToolProgress } from './tool-results';
import type { Turn } from './turns';

/**
 * Progress events under this tool name carry thought text in their delta, so effectOf adds it to
 * the thinking instead of passing it to the steps.
 */
const REASONING_TOOL = '_reasoning';

const ENDS_REASONING = new Set([
  'assistant.delta',
  'assistant.completed',
  'tool.started',
  'run.completed',
  'run.failed',
  'run.cancelled',
]);
/**
 * Thought and tool progress end a summary but not the reasoning. A tool's completion or failure is
 * in neither set, so it leaves both flags alone.
 */
const ENDS_COMPACTING = new Set([...ENDS_REASONING, 'reasoning.delta', 'tool.progress']);

/**
 * The pause flags are cleared before the event takes effect, so an event that does nothing else
 * still yields a new turn if it ended a pause. A turn that is no longer streaming goes through
 * atRest whenever something changed, which settles even a tool that starts after the end.
 */
export function applyEvent(turn: Turn, event: ChatEvent, now = Date.now()): Turn {
  const next = effectOf(event, recordOf(event.raw), afterPause(turn, event.type), now);
  return next === turn || next.status === 'streaming' ? next : atRest(turn, next, now);
}

/** The model goes on: it no longer reasons, and the chat is no longer being summarized. */
function afterPause(turn: Turn, type: string): Turn {
  const thought = turn.thinkingLive && ENDS_REASONING.has(type);
  const compacted = turn.compacting && ENDS_COMPACTING.has(type);
  if (!thought && !compacted) return turn;
  // A false operand spreads to nothing, so only the flag that really ends is written.
  return { ...turn, ...(thought && { thinkingLive: false }), ...(compacted && { compacting: false }) };
}

/**
 * Events can arrive twice, out of order, or after the end. Once a turn is over, nothing in it may still be running.
 */
function atRest(before: Turn, turn: Turn, now: number): Turn {
  const running = runningSteps(turn.steps).length > 0;
  // Steps still running take their end from the turn: done if it is done, failed for any other
  // status.
  const steps = running ? settle(turn.steps, turn.status === 'done' ? 'done' : 'failed', now) : turn.steps;
  const approvals = turn.approvals && closeApprovals(turn.approvals);
  // The comparison is with the turn from before the event, so a late change that is undone here
  // can count as no news.
  return sameOr(before, withoutLiveState({ ...turn, steps, approvals }));
}

function effectOf(event: ChatEvent, body: JsonRecord, turn: Turn, now: number): Turn {
  switch (event.type) {
    case 'run.started':
      return begunBy(turn, body);
    case 'assistant.delta':
      return addText(turn, event.delta ?? '');
    case 'reasoning.delta':
      return addThinking(turn, body.delta);
    case 'tool.progress': {
      if (body.tool_name === REASONING_TOOL) return addThinking(turn, body.delta);
      const steps = applyToolProgress(turn.steps, body);
      return steps ? { ...turn, steps } : turn;
    }
    case 'tool.started':
      return startTool(turn, event, body, now);
    case 'tool.completed':
    case 'tool.failed':
      return endTool(turn, event, body, now);
    case 'assistant.completed':
      // A chat that is too long fails with an event of its own.
      return isContextFull(body.code, body.content) ? turn : completeMessage(turn, body.content, body);
    case 'assistant.commentary':
      // Commentary is replaced, not appended; an event without text clears it.
      return event.text === turn.commentary ? turn : { ...turn, commentary: event.text };
    case 'approval.request':
      return askApproval(turn, event.approval);
    case 'approval.responded':
      return answerApproval(turn, body);
    case 'approval.expired':
      return expireApproval(turn, body);
    case 'context.compacting':
      return withCompacting(turn, body.phase === 'start');
    case 'context.compacted':
      return withCompacting(turn, false);
    case 'run.completed':
      return completeRun(turn, body, now);
    case 'run.failed':
      return failRun(turn, body, now);
    case 'run.cancelled':
      return cancelRun(turn, body, now);
    default:
      return turn;
  }
}

/**
 * A missing flag counts as false, so ending a summary that never began returns the same turn.
 */
const withCompacting = (turn: Turn, compacting: boolean): Turn =>
  Boolean(turn.compacting) === compacting ? turn : { ...turn, compacting };

function addThinking(turn: Turn, delta: unknown): Turn {
  if (!isText(delta)) return turn;
  const { thinking = '', thinkingLive } = turn;
  // Thinking that resumes after a pause starts a new paragraph: "A" paused, then "B" and "C",
  // gives "A", a blank line and "BC". The first thought gets no gap.
  const gap = thinking !== '' && !thinkingLive ? '\n\n' : '';
  return { ...turn, thinking: thinking + gap + delta, thinkingLive: true };
}
