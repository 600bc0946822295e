import type { ToolStep } from '@ruvo/client/transcript/turns';
import type { ConnectAsk } from '@ruvo/protocol/connections/connect-ask';
import { isUiCall } from '@ruvo/protocol/live-cards/fold-cards';
import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import type { LiveThread } from './live-thread';

/** What the thread shows for some tool calls: rows, a card, or a service to connect. */
export type CallSegment =
  | { kind: 'tools'; key: string; calls: ToolStep[] }
  | { kind: 'card'; key: string; card: FoldedCard }
  | { kind: 'connect'; key: string; ask: ConnectAsk; callId: string };

/** Calls that only changed a card, or whose card was refused, are shown nowhere. */
export function splitCalls(
  calls: readonly ToolStep[],
  { byCall, connect }: Pick<LiveThread, 'byCall' | 'connect'>,
): CallSegment[] {
  const segments: CallSegment[] = [];
  let run: ToolStep[] = [];
  const closeRun = () => {
    const [first] = run;
    if (first) segments.push({ kind: 'tools', key: `g${first.id}`, calls: run });
    for (const { id } of run) {
      const entry = connect.get(id);
      if (entry) segments.push({ kind: 'connect', key: `k${id}`, ask: entry.ask, callId: id });
    }
    run = [];
  };
  for (const call of calls) {
    // Only the call that showed a card is among these.
    const card = byCall.get(call.id);
    if (card) {
      closeRun();
      segments.push({ kind: 'card', key: `c${call.id}`, card });
    } else if (!isUiCall(call.name)) {
      run.push(call);
    }
  }
  closeRun();
  return segments;
}
