import { type ChatEvent, toChatEvent } from '../chats/chat-events';
import type { MessageRow, RunOutcome } from '../transcript/turns';
import answer from './recorded-runs/answer.json';
import approvals from './recorded-runs/approvals.json';
import compaction from './recorded-runs/compaction.json';
import helperTeam from './recorded-runs/helper-team.json';
import restart from './recorded-runs/restart.json';
import stop from './recorded-runs/stop.json';
import tools from './recorded-runs/tools.json';

/** A chat from its first run to its last, told twice. */
export interface Recording {
  /** What each run sent while it went on. */
  runs: ChatEvent[][];
  /** What the server's history holds afterwards. */
  messages: MessageRow[];
  outcomes: RunOutcome[];
}

interface Recorded extends Omit<Recording, 'runs'> {
  /** Names and payloads. */
  runs: unknown[][][];
}

const recording = ({ runs, ...history }: Recorded): Recording => ({
  ...history,
  runs: runs.map((run) =>
    run.map(([event, payload]) => toChatEvent({ event: String(event), data: JSON.stringify(payload) })),
  ),
});

export const RECORDINGS: [name: string, Recording][] = [
  ['an answer', recording(answer)],
  ['tools that fail and are tried again', recording(tools)],
  ['approvals', recording(approvals)],
  ['a stop', recording(stop)],
  ['a restart of the server', recording(restart)],
  ['a compaction', recording(compaction)],
  ['a helper team', recording(helperTeam)],
];
