// What the transcript model costs: turns from a long history, and events at the end of a long run.

import type { Bench } from '../../../scripts/bench-types';
import type { ChatEvent } from '../src/chats/chat-events';
import { applyEvent } from '../src/transcript/apply-event';
import { assistantTurn } from '../src/transcript/new-turns';
import { messagesToTurns } from '../src/transcript/stored-turns';
import type { MessageRow, Turn } from '../src/transcript/turns';

const PROSE =
  'The timetable changed last week, so the earlier train is the safer choice. **Platform 4** is the nearest one. ';

/** Half of the messages are people and answers, the other half tools and what they returned. */
function historyRows(count: number): MessageRow[] {
  return Array.from({ length: count }, (_, index): MessageRow => {
    const row = { id: index + 1, session_id: 'bench', timestamp: 1_790_000_000 + index * 7 };
    const callId = `call_${index - (index % 4)}`;
    const output = { exit_code: 0, stdout: PROSE.repeat(12), files: ['a.txt', 'b.txt'], cwd: '/home/work' };
    const call = {
      id: callId,
      function: { name: 'terminal', arguments: '{"command":"grep -rn train notes"}' },
    };
    return [
      { ...row, role: 'user', content: `Question ${index}: ${PROSE}` },
      { ...row, role: 'assistant', content: 'Let me look that up.', reasoning: PROSE, tool_calls: [call] },
      { ...row, role: 'tool', content: JSON.stringify(output), tool_call_id: callId },
      { ...row, role: 'assistant', content: PROSE.repeat(5), finish_reason: 'stop' },
    ][index % 4] as MessageRow;
  });
}

const HISTORY = JSON.stringify(historyRows(2000));
const ROWS: MessageRow[] = JSON.parse(HISTORY);

/** Some forty pieces of reasoning and text, then a tool call with its progress: over and over. */
function eventAt(index: number): ChatEvent {
  const step = index % 50;
  const tool_call_id = `call_${index - step}`;
  if (step < 10) return { type: 'reasoning.delta', raw: { delta: ' perhaps' } };
  if (step < 47) return { type: 'assistant.delta', raw: {}, delta: ' train' };
  if (step === 47)
    return { type: 'tool.started', name: 'terminal', raw: { tool_call_id, args: { command: 'ls' } } };
  if (step === 48) return { type: 'tool.progress', raw: { tool_call_id, percent: 50 } };
  return { type: 'tool.completed', name: 'terminal', raw: { tool_call_id, result: '{"exit_code":0}' } };
}

function play(turn: Turn, from: number, count: number): Turn {
  let next = turn;
  for (let index = from; index < from + count; index++) next = applyEvent(next, eventAt(index), index);
  return next;
}

const STRETCH = 1000;
const LONG = 10_000;
const longRun = play(assistantTurn(), 0, LONG);

/** What was made last: with nothing of its kind alive, a forced garbage collection undoes optimizations. */
let made: unknown;

/** Often enough that the work counts and not the engine's warming up. */
const often = (work: () => unknown) => () => {
  for (let time = 0; time < 40; time++) made = work();
  return made;
};

export const benches: Bench[] = [
  {
    name: 'a history of 2,000 messages becomes turns',
    limit: 3,
    baseline: often(() => JSON.parse(HISTORY)),
    run: often(() => messagesToTurns(ROWS)),
  },
  {
    name: 'a thousand events after the ten-thousandth',
    limit: 1.5,
    baseline: often(() => play(assistantTurn(), 0, STRETCH)),
    run: often(() => play(longRun, LONG, STRETCH)),
  },
];
