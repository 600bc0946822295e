// The tool calls of a run in progress: each begins with one event and ends with another.

import { isPlainRecord, isText, type JsonRecord } from '@ruvo/protocol/values/json-record';
import type { ChatEvent } from '../chats/chat-events';
import { endMessage } from './live-text';
import { newId } from './new-id';
import { addSteps, putSteps, runningSteps, stepsOfCall } from './step-index';
import { BATCH, expandCall } from './tool-calls';
import { isInternalTool } from './tool-descriptions';
import { batchResults, withResult } from './tool-outcomes';
import { parseToolResult } from './tool-results';
import type { ToolStep, Turn } from './turns';

function callIdOf(body: JsonRecord): string | undefined {
  const id = body.tool_call_id ?? body.call_id ?? body.tool_id ?? body.callId;
  return isText(id) ? id : undefined;
}

export function startTool(turn: Turn, { name = 'tool' }: ChatEvent, body: JsonRecord, now: number): Turn {
  const callId = callIdOf(body);
  if (callId && stepsOfCall(turn.steps, callId).length > 0) return turn;
  const args = isPlainRecord(body.args) ? body.args : null;
  const calls = expandCall(name, args).filter((call) => !isInternalTool(call.name));
  const preview = calls.length === 1 && isText(body.preview) ? body.preview : null;
  // Internal tools leave no step, but they do separate two messages.
  const next = endMessage(turn);
  if (calls.length === 0) return next;
  const added = calls.map((call) => ({ ...newStep(next, call.name, now), args: call.args, preview, callId }));
  return { ...next, steps: addSteps(next.steps, added) };
}

const newStep = ({ text }: Turn, name: string, now: number): ToolStep => ({
  id: newId('t'),
  name,
  args: null,
  preview: null,
  status: 'running',
  startedAt: now,
  endedAt: null,
  textOffset: text.length,
});

export function endTool(turn: Turn, event: ChatEvent, body: JsonRecord, now: number): Turn {
  const { name = 'tool' } = event;
  const { steps } = turn;
  if (isInternalTool(name)) return turn;
  const places = placesOfCall(steps, name, callIdOf(body));
  if (places.length === 0) return addEndedTool(turn, event, body, now);

  const called = places.map((place) => steps[place]).filter((step) => step !== undefined);
  // The event may come twice, which changes nothing, or bring a late result, which does.
  const isNews = (step: ToolStep) => step.status === 'running' || (!step.result && body.result != null);
  if (!called.some(isNews)) return turn;
  const ended = endSteps(called, event, body, now);
  const changed = new Map(places.map((place, index) => [place, ended[index] as ToolStep]));
  return { ...turn, steps: putSteps(steps, changed) };
}

/** The call's beginning got lost on the way. */
function addEndedTool(turn: Turn, event: ChatEvent, body: JsonRecord, now: number): Turn {
  const { name = 'tool' } = event;
  // A batch has no step of its own, only its calls do, and this event doesn't name them.
  if (name === BATCH) return turn;
  const next = endMessage(turn);
  const step = { ...newStep(next, name, now), callId: callIdOf(body) };
  return { ...next, steps: addSteps(next.steps, endSteps([step], event, body, now)) };
}

/** Where the steps of a call stand. When no step has its id, it is the first one of that tool that still runs. */
function placesOfCall(steps: ToolStep[], name: string, callId: string | undefined): number[] {
  const known = callId ? stepsOfCall(steps, callId) : [];
  if (known.length > 0) return known;
  const running = runningSteps(steps);
  const withoutId = running.filter((place) => !steps[place]?.callId);
  if (name === BATCH && !callId && withoutId[0] !== undefined) {
    // The calls of one batch began at the same moment.
    const startedAt = steps[withoutId[0]]?.startedAt;
    return withoutId.filter((place) => steps[place]?.startedAt === startedAt);
  }
  const candidates = callId ? withoutId : running;
  return candidates.filter((place) => steps[place]?.name === name).slice(0, 1);
}

/** Ends the steps of one call. The steps of a batch each get their own result, if the result lists one for each. */
function endSteps(steps: ToolStep[], { type }: ChatEvent, body: JsonRecord, now: number): ToolStep[] {
  const status = type === 'tool.failed' ? 'failed' : 'done';
  const error = status === 'failed' && isText(body.error) ? body.error : undefined;
  const result = body.result == null ? undefined : parseToolResult(body.result);
  const results = result && steps.length > 1 ? batchResults(result, steps.length) : null;
  return steps.map(({ progress, ...step }, index) => {
    const ended: ToolStep = {
      ...step,
      ...(step.status === 'running' && { status, endedAt: now }),
      ...(error && { error }),
      callId: step.callId ?? callIdOf(body),
    };
    const own = results?.[index] ?? result;
    return own ? withResult(ended, own) : ended;
  });
}
