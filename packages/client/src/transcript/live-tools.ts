// The tool calls of a run in progress: each begins with one event and ends with another.

import { isPlainRecord, isText, type JsonRecord } from '@ruvo/protocol/json-record';
import type { ChatEvent } from '../chat-events';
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
  // Internal tools leave no step, but what the model says after them is another message all the same.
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
  const callId = callIdOf(body);
  const known = callId ? stepsOfCall(steps, callId) : [];
  const places = known.length > 0 ? known : unnamedSteps(steps, name, callId);
  if (places.length === 0) {
    // A batch shows by its calls alone.
    if (name === BATCH) return turn;
    const next = endMessage(turn);
    const step = { ...newStep(next, name, now), callId };
    return { ...next, steps: addSteps(steps, endSteps([step], event, body, now)) };
  }
  const named = places.map((place) => steps[place]).filter((step) => step !== undefined);
  // An event that comes again brings no news, but a late result does.
  const news = (step: ToolStep) => step.status === 'running' || (!step.result && body.result != null);
  if (!named.some(news)) return turn;
  const ended = endSteps(named, event, body, now);
  const changed = new Map(places.map((place, index) => [place, ended[index] as ToolStep]));
  return { ...turn, steps: putSteps(steps, changed) };
}

/** The running steps that an event speaks of when no step has its call id. */
function unnamedSteps(steps: ToolStep[], name: string, callId: string | undefined): number[] {
  const running = runningSteps(steps);
  const first = running.find((place) => steps[place]?.name === name && !(callId && steps[place]?.callId));
  const batch = running.filter((place) => !steps[place]?.callId);
  if (name !== BATCH || callId || batch[0] === undefined) return first === undefined ? [] : [first];
  const { startedAt } = steps[batch[0]] ?? {};
  return batch.filter((place) => steps[place]?.startedAt === startedAt);
}

/** Ends the steps of one call; the calls of a batch get a result each, if there are as many. */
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
