import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { type ChatEvent, toChatEvent } from '../chats/chat-events';
import type { MessageRow, RunOutcome } from '../transcript/turns';
import type { Recording } from './recorded-runs';

const WORDS = ['tide', 'late.', 'sea\n', 'noon', '**low**', 'Why?', '“sand”'] as const;
const TOOLS = ['read_file', 'terminal', 'browser_click', '_note'] as const;
const RESULTS = [
  'plain text',
  'Error: not there',
  '{"exit_code":0,"stdout":"x"}',
  '{"exit_code":1}',
] as const;
const PROMPT = { role: 'user', content: 'Go on', timestamp: 1_790_000_000 };

/** A run that nobody recorded: a few messages with tools between them, then an answer, a stop or a failure. */
export function madeRun(seed: number): Recording {
  const random = seededRandom(seed);
  const pick = <T>(values: readonly T[]): T => values[Math.floor(random() * values.length)] as T;
  const some = (count: number) => Array.from({ length: count }, () => pick(WORDS)).join(' ');
  const events: ChatEvent[] = [];
  const messages: MessageRow[] = [PROMPT];
  const tell = (event: string, payload: object) =>
    events.push(toChatEvent({ event, data: JSON.stringify(payload) }));
  const stream = (event: string, text: string) =>
    text.match(/[\s\S]{1,6}/g)?.forEach((delta) => void tell(event, { delta }));

  const brokenOff = (stoppedCalls: string[]): Recording => {
    const { content: userText, timestamp } = PROMPT;
    const run = { userText, startedAt: timestamp * 1000, endedAt: (timestamp + 60) * 1000 };
    const failure = { state: 'failed', error: 'The tide came in.' };
    const stopped = random() < 0.5;
    if (stopped) tell('run.cancelled', {});
    else tell('run.failed', { code: 'agent_error', error: failure.error });
    const outcome: RunOutcome = { ...run, ...(stopped ? { state: 'cancelled', stoppedCalls } : failure) };
    return { runs: [events], messages, outcomes: [outcome] };
  };

  tell('run.started', { user_message: PROMPT });
  const breaksAt = random() < 0.4 ? Math.floor(random() * 3) : Number.POSITIVE_INFINITY;
  for (let count = 0; ; count++) {
    const breaks = count === breaksAt;
    const answers = !breaks && random() < 0.3;
    const reasoning = random() < 0.4 ? some(5).trim() : '';
    const content = answers ? some(6) : pick(['', '\n', '(empty)', some(4), `${some(3)}\n\n`]);
    stream('reasoning.delta', reasoning);
    if (breaks && random() < 0.4) {
      // Nobody stores the message that the model was writing.
      stream('assistant.delta', content.slice(0, 9));
      return brokenOff([]);
    }
    stream('assistant.delta', content);
    if (content !== '' && random() < 0.8) tell('assistant.completed', { content });
    const row = { role: 'assistant', content, reasoning };
    if (answers) {
      messages.push({ ...row, finish_reason: 'stop' });
      tell('run.completed', { final_response: content });
      return { runs: [events], messages, outcomes: [] };
    }

    const calls = Array.from({ length: 1 + Math.floor(random() * 3) }, (_, index) => ({
      id: `c${count}-${index}`,
      name: pick(TOOLS),
      arguments: { path: some(1) },
    }));
    messages.push({ ...row, tool_calls: calls });
    for (const { id, name, arguments: args } of calls) {
      tell('tool.started', { tool_call_id: id, tool_name: name, args });
    }
    const open = breaks ? calls.splice(Math.floor(random() * calls.length)) : [];
    for (const { id, name } of calls) {
      const result = pick(RESULTS);
      messages.push({ role: 'tool', tool_call_id: id, content: result });
      tell('tool.completed', { tool_call_id: id, tool_name: name, result });
    }
    if (breaks) return brokenOff(open.map(({ id }) => id));
  }
}
