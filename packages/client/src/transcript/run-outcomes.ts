/*
 * Turns untyped run records into `RunOutcome` values. Entries that aren't records are dropped, but
 * a record without a numeric start time stays and gets NaN, which compares as neither earlier nor
 * later than any time.
 */
import { isPlainRecord, isRecord, isText, listOf } from '@ruvo/protocol/values/json-record';
import type { RunOutcome, StoppedCall } from './turns';

const optionalText = (value: unknown) => (isText(value) ? value : undefined);
const optionalNumber = (value: unknown) => (typeof value === 'number' ? value : undefined);

/** The server's records of a chat's runs, with every field checked. */
export const readOutcomes = (records: unknown): RunOutcome[] =>
  listOf(records)
    .filter(isRecord)
    .map(({ state, by, error, userText, startedAt, endedAt, stoppedCalls, stoppedSteps }) => ({
      state: String(state),
      by: optionalText(by),
      error: optionalText(error),
      userText: optionalText(userText),
      startedAt: optionalNumber(startedAt) ?? Number.NaN,
      endedAt: optionalNumber(endedAt),
      stoppedCalls: listOf(stoppedCalls).filter(isText),
      stoppedSteps: listOf(stoppedSteps).filter(isRecord).flatMap(stoppedCall),
    }));

function stoppedCall({ callId, name, args, preview, startedAt }: Record<string, unknown>): StoppedCall[] {
  // A call without a text for its id or its name gives an empty list, so `flatMap` drops it and
  // keeps the run's other calls.
  if (!isText(callId) || !isText(name)) return [];
  return [
    {
      callId,
      name,
      args: isPlainRecord(args) ? args : null,
      preview: optionalText(preview) ?? null,
      startedAt: optionalNumber(startedAt),
    },
  ];
}
