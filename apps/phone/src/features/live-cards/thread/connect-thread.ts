import type { ToolStep, Turn } from '@ruvo/client/transcript/turns';
import { type ConnectAsk, connectAskOf } from '@ruvo/protocol/connections/connect-ask';

/** A service that the assistant asked to have connected, and where the chat has got to since. */
export interface ConnectEntry {
  ask: ConnectAsk;
  /** Nothing has asked for this service since. */
  latest: boolean;
  /** It stands in the chat's last answer. */
  turnIsLast: boolean;
  /** Somebody has written since. */
  laterUserTurn: boolean;
  /** In epoch ms. */
  calledAt: number | null;
  /** Names the ask in what the phone keeps. */
  key: string;
}

/** The asks by the ids of their steps. An answer asks for each service once. */
export function connectThread(turns: readonly Turn[]): Map<string, ConnectEntry> {
  const isAnswer = ({ role }: Turn) => role === 'assistant';
  const lastAnswer = turns.findLastIndex(isAnswer);
  const lastMessage = turns.findLastIndex((turn) => !isAnswer(turn));
  const entries = new Map<string, ConnectEntry>();
  const latest = new Map<string, ConnectEntry>();
  turns.forEach((turn, index) => {
    for (const { step, ask } of isAnswer(turn) ? asksIn(turn.steps) : []) {
      const entry = {
        ask,
        latest: false,
        turnIsLast: index === lastAnswer,
        laterUserTurn: lastMessage > index,
        calledAt: step.startedAt ?? step.endedAt ?? turn.startedAt ?? null,
        key: step.callId ?? step.id,
      };
      entries.set(step.id, entry);
      latest.set(ask.id, entry);
    }
  });
  for (const entry of latest.values()) entry.latest = true;
  return entries;
}

function asksIn(steps: readonly ToolStep[]) {
  const asked = new Map<string, { step: ToolStep; ask: ConnectAsk }>();
  for (const step of steps) {
    const ask = connectAskOf(step.result?.json);
    if (ask && !asked.has(ask.id)) asked.set(ask.id, { step, ask });
  }
  return asked.values();
}
