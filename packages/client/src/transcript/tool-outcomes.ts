// Joins tool calls with their results, and decides what became of calls that never got one.

import { connectAskOf } from '@ruvo/protocol/connections/connect-ask';
import { isUiCall } from '@ruvo/protocol/live-cards/fold-cards';
import { isPlainRecord, isRecord, isText, type JsonRecord, listOf } from '@ruvo/protocol/values/json-record';
import { browserAction } from './browser-steps';
import { newId } from './new-id';
import { pairCalls } from './pair-calls';
import { callsOf, expandCall, stampMs, type ToolCall } from './tool-calls';
import { isInternalTool } from './tool-descriptions';
import {
  isCancelledResult,
  jsonResult,
  type PartialOutput,
  parseToolResult,
  partialOf,
  type ToolResult,
  unwrapEnvelope,
} from './tool-results';
import type { MessageRow, RunOutcome, StoppedCall, ToolStep } from './turns';

/** A stop reaches the tools before the run ends: a step that failed this shortly before the end was stopped, too. */
const STOP_WINDOW_MS = 3000;

export function isFailedResult(result: ToolResult): boolean {
  // The part that is missing may say otherwise.
  if (result.partial) return false;
  if (result.ok === false || isCancelledResult(result) || exitFailed(result)) return true;
  return (
    result.ok === undefined && /^\s*(?:Error:|Traceback \(most recent call last\))/.test(result.text ?? '')
  );
}

export function exitFailed({ json }: ToolResult): boolean {
  if (!isPlainRecord(json)) return false;
  if (reportsFailure(json)) return true;
  const inner = json.result;
  if (!isPlainRecord(inner)) return false;
  const { ok, success, error } = inner;
  const namesError = error !== undefined && error !== null && error !== '' && error !== false;
  return reportsFailure(inner) || ok === false || success === false || namesError;
}

function reportsFailure({ exit_code, returncode, status }: JsonRecord): boolean {
  const code = typeof exit_code === 'number' ? exit_code : returncode;
  if (typeof code === 'number' && code !== 0) return true;
  return typeof status === 'string' && /^(?:error|timeout|failed)$/i.test(status);
}

/** Splits the result of a batch into one for each of its calls; null when it doesn't list as many. */
export function batchResults({ json }: ToolResult, count: number): ToolResult[] | null {
  const list = Array.isArray(json) ? json : listOf(json?.results);
  return list.length === count ? list.map(batchResult) : null;
}

function batchResult(entry: unknown): ToolResult {
  const value = isPlainRecord(entry) && 'result' in entry ? entry.result : entry;
  const isJson = isRecord(value) && unwrapEnvelope(value) === value;
  const result = isJson ? jsonResult(value) : parseToolResult(isRecord(value) ? value : String(value));
  const refused = isPlainRecord(entry) && entry.ok === false && result.ok === undefined;
  return refused ? { ...result, ok: false } : result;
}

interface AnsweredCall extends ToolCall {
  /** The row that made the call. */
  row: MessageRow;
  /** The call's place in that row. */
  at: number;
  result?: ToolResult;
  endedAt?: number;
}

/** The calls that the rows made, each with the result that the rows hold for it. */
function answeredCalls(rows: MessageRow[]): AnsweredCall[] {
  const calls: AnsweredCall[] = [];
  /** Where in `calls` those of each id begin; null for internal tools, whose results nobody sees. */
  const places = new Map<unknown, number | null>();
  /** The first call without a result: a result without an id belongs to it. */
  let open = 0;
  for (const row of rows) {
    if (row.role === 'assistant') {
      for (const [at, { callId, name, args }] of callsOf(row).entries()) {
        const place = isInternalTool(name) ? null : calls.length;
        if (callId && places.get(callId) == null) places.set(callId, place);
        if (place !== null) calls.push({ callId, name, args, row, at });
      }
    } else if (row.role === 'tool') {
      while (calls[open]?.result) open++;
      const place = places.get(row.tool_call_id);
      // The call may have been made before these rows. Then the result belongs to none that has an id of its own.
      const nameless = () => calls.findIndex(({ callId, result }) => !callId && !result);
      if (place !== null) addResult(calls, place ?? (isText(row.tool_call_id) ? nameless() : open), row);
    }
  }
  return calls;
}

/** Gives a call its result. The calls of a batch stand side by side under one id and share the row. */
function addResult(calls: AnsweredCall[], first: number, row: MessageRow): void {
  const callId = calls[first]?.callId;
  let end = first + 1;
  while (callId && calls[end]?.callId === callId) end++;
  const group = calls.slice(first, end).filter((call) => !call.result);
  if (group.length === 0) return;
  const partial = partialOf(row);
  const result = parseToolResult(row.content);
  const { length: count } = group;
  const endedAt = stampMs(row.timestamp) ?? undefined;
  group.forEach((call, index) => {
    call.result = partial
      ? { ...result, partial: { ...partial, ...(count > 1 && { call: { index, count } }) } }
      : shareOf(result, index, count);
    call.endedAt = endedAt;
  });
}

/** What a batch returned to one of its calls. */
const shareOf = (result: ToolResult, index: number, count: number): ToolResult =>
  (count > 1 && batchResults(result, count)?.[index]) || result;

/** The steps with all of what the history has cut, as far as `wholeOf` knows it. */
export function withWhole(
  steps: ToolStep[],
  wholeOf: (part: PartialOutput) => ToolResult | undefined,
): ToolStep[] {
  return recoverBrowserSteps(
    steps.map((step) => {
      const part = step.result?.partial;
      const whole = part && wholeOf(part);
      const { index, count } = part?.call ?? { index: 0, count: 1 };
      return whole ? withResult(step, shareOf(whole, index, count)) : step;
    }),
  );
}

/** The steps with what the rows know of their calls: arguments, results, ends. */
export function attachResults(steps: ToolStep[], rows: MessageRow[]): ToolStep[] {
  const calls = pairCalls(steps, answeredCalls(rows));
  return recoverBrowserSteps(
    steps.map((step, index) => {
      const call = calls[index];
      if (!call) return step;
      const { args, callId = step.callId, endedAt = null } = call;
      const known = { ...step, args: step.args ?? args, callId, endedAt: step.endedAt ?? endedAt };
      return call.result ? withResult(known, call.result) : known;
    }),
  );
}

/** The steps that stored rows tell of; what had no result yet counts as running. */
export const storedSteps = (
  rows: MessageRow[],
  begin: (row: MessageRow) => Pick<ToolStep, 'startedAt' | 'textOffset'>,
): ToolStep[] =>
  recoverBrowserSteps(
    answeredCalls(rows).map(({ row, at, name, args, callId, result, endedAt = null }): ToolStep => {
      const { startedAt, textOffset } = begin(row);
      const ended = result && (isFailedResult(result) ? 'failed' : 'done');
      const status = ended ?? 'running';
      return {
        // What people open or fill in hangs on this id, so the next reading has to give the same.
        id: row.id == null ? newId('t') : `${row.id}.${at}`,
        name,
        args,
        preview: null,
        status,
        startedAt,
        endedAt,
        textOffset,
        callId,
        result,
      };
    }),
  );

/** The result decides whether the step failed, except for one that was cut short. */
export function withResult(step: ToolStep, result: ToolResult): ToolStep {
  if (result.partial && step.result) return step;
  const { progress, error, ...rest } = step;
  const ended = step.status === 'running' ? 'done' : step.status;
  const status = isFailedResult(result) ? 'failed' : ended;
  return {
    ...rest,
    result,
    status: step.stopped ? step.status : status,
    ...(error && !tells(result, error) && { error }),
  };
}

/** Whether the result already says what went wrong. */
function tells({ text, json }: ToolResult, error: string): boolean {
  const inner = isPlainRecord(json) && isRecord(json.result) ? Object.values(json.result) : [];
  return [text, ...Object.values(json ?? {}), ...inner].some(
    (value) => typeof value === 'string' && value.includes(error),
  );
}

/** Whether the call has drawn or changed a card, or asks to connect a service. Nobody has to say more then. */
export const isShown = ({ name, status, result }: ToolStep): boolean =>
  (isUiCall(name) && status === 'done') || connectAskOf(result?.json) !== null;

const inCloudBrowser = ({ name }: ToolStep) => browserAction(name)?.where === 'cloud';

/** A failure in the assistant's own browser didn't stop its work when a later step there succeeded. */
export function recoverBrowserSteps(steps: ToolStep[]): ToolStep[] {
  const failed = ({ status, stopped }: ToolStep) => status === 'failed' && !stopped;
  const lastDone = steps.findLastIndex((step) => step.status === 'done' && inCloudBrowser(step));
  const recovered = (step: ToolStep, position: number) =>
    position < lastDone && failed(step) && inCloudBrowser(step);
  if (!steps.some(recovered)) return steps;
  return steps.map((step, position) =>
    recovered(step, position) ? { ...step, status: 'done', recovered: true } : step,
  );
}

export const markStopped = (steps: ToolStep[], now: number): ToolStep[] =>
  steps.map((step) => {
    const cut =
      step.status === 'running' ||
      (step.status === 'failed' && (step.endedAt ?? now) >= now - STOP_WINDOW_MS);
    return cut ? { ...step, status: 'failed', stopped: true } : step;
  });

interface StoredTurn {
  /** The run still goes on. */
  running: boolean;
  endedAt?: number;
  /** The length of the turn's text. */
  textLength?: number;
  /** The rows of the turn. */
  transcript: MessageRow[];
}

/** Decides the steps of a stored turn that has no record of how its run ended. */
export function settleStored(
  steps: ToolStep[],
  { running, endedAt, textLength, transcript }: StoredTurn,
): { calls: ToolStep[]; interrupted: boolean } {
  if (running) {
    return {
      calls: steps.map((step) => (step.status === 'running' ? { ...step, status: 'done' } : step)),
      interrupted: false,
    };
  }
  // Behind any other step the model wrote more text, so that step had finished.
  const isLast = ({ textOffset = 0 }: ToolStep) => textLength === undefined || textOffset >= textLength;
  let interrupted = false;
  const calls = steps.map((step): ToolStep => {
    if (step.status !== 'running') {
      const wasCancelled = isLast(step) && step.result !== undefined && isCancelledResult(step.result);
      if (!wasCancelled) return step;
      interrupted = true;
      return { ...step, stopped: true };
    }
    const end = step.endedAt ?? endedAt ?? null;
    if (!isLast(step)) return { ...step, status: 'done', endedAt: end };
    interrupted = true;
    return { ...step, status: 'failed', stopped: true, endedAt: end };
  });
  const lastStep = steps.at(-1);
  const isOpen = lastStep !== undefined && isLast(lastStep) && !isShown(lastStep);
  const cutOff = isOpen && awaitsModel(transcript.at(-1));
  return { calls, interrupted: interrupted || cutOff };
}

/** Whether the transcript ends while the model still had to react to a tool's result. */
function awaitsModel(row: MessageRow | undefined): boolean {
  if (row?.role !== 'assistant') return row?.role === 'tool';
  const { content } = row;
  const silent = typeof content === 'string' ? content.trim() === '' : listOf(content).length === 0;
  return silent && listOf(row.tool_calls).length > 0;
}

/** Makes a step for a call that was cut by the stop and that the turn lacks. */
export type StepBuilder = (stopped: StoppedCall, call: ToolCall) => ToolStep;

/** Applies the server's record of how the run ended. */
export function applyOutcome(steps: ToolStep[], outcome: RunOutcome, build?: StepBuilder): ToolStep[] {
  if (outcome.state === 'failed') {
    return steps.map((step) => (step.result ? step : { ...step, status: 'failed' }));
  }
  const cut = new Set(outcome.stoppedCalls);
  const settled = steps.map((step): ToolStep => {
    const stopped = !step.result || (step.callId !== undefined && cut.has(step.callId));
    return stopped ? { ...step, status: 'failed', stopped: true } : step;
  });
  const missing = build ? missingSteps(steps, outcome, build) : [];
  if (missing.length === 0) return settled;
  const all = [...settled, ...missing];
  if (all.some(({ startedAt }) => startedAt === undefined)) return all;
  return all.sort((a, b) => (a.startedAt ?? 0) - (b.startedAt ?? 0));
}

function missingSteps(steps: ToolStep[], { stoppedSteps = [] }: RunOutcome, build: StepBuilder): ToolStep[] {
  const known = new Set(steps.map(({ callId }) => callId));
  return stoppedSteps.flatMap((stopped) => {
    if (known.has(stopped.callId)) return [];
    known.add(stopped.callId);
    return expandCall(stopped.name, stopped.args ?? null)
      .filter(({ name }) => !isInternalTool(name))
      .map((call) => build(stopped, call));
  });
}
