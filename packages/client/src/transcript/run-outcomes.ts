import { isPlainRecord, isRecord, isText, listOf } from '@ruvo/protocol/json-record';
import type { RunOutcome, StoppedCall } from './turns';

const textOf = (value: unknown) => (isText(value) ? value : undefined);
const numberOf = (value: unknown) => (typeof value === 'number' ? value : undefined);

/** The server's records of a chat's runs, as far as they can be relied upon. */
export const readOutcomes = (records: unknown): RunOutcome[] =>
  listOf(records)
    .filter(isRecord)
    .map(({ state, by, error, userText, startedAt, endedAt, stoppedCalls, stoppedSteps }) => ({
      state: String(state),
      by: textOf(by),
      error: textOf(error),
      userText: textOf(userText),
      startedAt: numberOf(startedAt) ?? Number.NaN,
      endedAt: numberOf(endedAt),
      stoppedCalls: listOf(stoppedCalls).filter(isText),
      stoppedSteps: listOf(stoppedSteps).filter(isRecord).flatMap(stoppedCall),
    }));

function stoppedCall({ callId, name, args, preview, startedAt }: Record<string, unknown>): StoppedCall[] {
  if (!isText(callId) || !isText(name)) return [];
  return [
    {
      callId,
      name,
      args: isPlainRecord(args) ? args : null,
      preview: textOf(preview) ?? null,
      startedAt: numberOf(startedAt),
    },
  ];
}
