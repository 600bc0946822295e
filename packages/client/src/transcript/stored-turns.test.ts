/*
 * Rebuilds a chat's turns from stored rows and compares them with what is expected, first from the
 * rows alone, then together with a record of how the run ended. Small builders turn strings such
 * as "user: Hi" into rows, whose ids and times follow from their place in the list, so the order
 * of rows matters in cases that look at time. The comparisons use toMatchObject, which ignores
 * properties that an expectation leaves out but insists on the length of arrays. An empty object
 * therefore stands for a turn that must exist, whatever it holds.
 */
import { describe, expect, it } from 'vitest';
import { messagesToTurns } from './stored-turns';
import type { MessageRow, RunOutcome } from './turns';

/**
 * Epoch seconds: stampMs multiplies numbers below 1,000,000,000,000 by 1000, which is why expected
 * times are AT * 1000.
 */
const AT = 1_790_000_000;

/** Rows in order: "user: text", "assistant: text", or more of a row. */
const rows = (...told: (string | MessageRow)[]): MessageRow[] =>
  told.map((row, index) => {
    // Rows lie one second apart: the first has id 1 and time AT, the second id 2 and AT + 1.
    const time = { id: index + 1, timestamp: AT + index };
    // The row's own fields come last, so a case can override the id or the time.
    if (typeof row !== 'string') return { ...time, ...row };
    // Only the first ": " splits, so "assistant: Operation interrupted: waiting" keeps "Operation
    // interrupted: waiting" as its content. A string must have this separator.
    const colon = row.indexOf(': ');
    return { ...time, role: row.slice(0, colon), content: row.slice(colon + 2) };
  });

/**
 * The arguments are JSON text, which parseArgs has to parse. With empty content the row adds calls
 * but no text, and does not count as an empty answer.
 */
const calls = (content: string, ...ids: string[]): MessageRow => ({
  role: 'assistant',
  content,
  tool_calls: ids.map((id) => ({ id, function: { name: 'read_file', arguments: '{"path":"a"}' } })),
});
const result = (tool_call_id: string, content = 'x'): MessageRow => ({ role: 'tool', tool_call_id, content });

/**
 * The wording matters: turnNoticeOf has to recognize it for the turn to get the notice "notRun".
 */
const NOTICE =
  'assistant: Your request was not processed. Send it again if you still want me to carry it out.';
/**
 * Stored under the user's role, yet it must make no turn of its own, and it swallows a notice that
 * comes right after it.
 */
const TEAM_MESSAGE = 'user: [OUT-OF-BAND USER MESSAGE]\nNorth';
const steer = (content: string): MessageRow => ({ role: 'user', display_kind: 'steer', content });

describe('stored rows', () => {
  // In the first case textOffset is 4 because the length of the text is noted after each row:
  // "One." has four characters when the call is made, and "\n\nTwo." is added only later.
  it.each<[string, (string | MessageRow)[], object[]]>([
    [
      'an answer around a tool',
      ['user: Hi', calls('One.', 'c'), result('c'), 'assistant: Two.'],
      [
        { text: 'Hi', sentAt: AT * 1000 },
        {
          text: 'One.\n\nTwo.',
          status: 'done',
          steps: [{ textOffset: 4, status: 'done', result: { text: 'x' } }],
        },
      ],
    ],
    [
      'a call without a result',
      ['user: Hi', calls('One.', 'c')],
      [{}, { status: 'stopped', steps: [{ status: 'failed', stopped: true }] }],
    ],
    [
      'a call that the model wrote on after',
      ['user: Hi', calls('One.', 'c'), 'assistant: Two.'],
      [{}, { status: 'done', steps: [{ status: 'done' }] }],
    ],
    [
      'a result that nobody answered',
      ['user: Hi', calls('One.', 'c'), result('c', 'Stopped: no time.')],
      [{}, { status: 'stopped', stopReason: { text: 'no time' }, steps: [{ status: 'done' }] }],
    ],
    [
      'a card that says it all',
      ['user: Hi', { role: 'assistant', tool_calls: [{ id: 'c', name: 'ui_show' }] }, result('c', '{}')],
      [{}, { status: 'done', text: '' }],
    ],
    ['an empty answer', ['user: Hi', 'assistant: (empty)'], [{}, { status: 'error', text: '' }]],
    [
      'a reply that was broken off',
      ['user: Hi', 'assistant: Half', 'assistant: Operation interrupted: waiting'],
      [{}, { status: 'stopped', text: 'Half' }],
    ],
    [
      'a resumed run',
      ['user: Hi', 'assistant: Half', 'user: [RUVO RESUME] go on', 'assistant: Whole'],
      [{}, { text: 'Half', status: 'done', notice: 'interrupted', resumed: true }, { text: 'Whole' }],
    ],
    [
      'a wake-up',
      ['user: Hi', 'assistant: Yes', 'user: [RUVO WAKE]', 'assistant: News'],
      [{}, { text: 'Yes' }, { text: 'News' }],
    ],
    [
      'a notice',
      ['user: Hi', 'assistant: One', NOTICE],
      [{}, { text: 'One', status: 'error', notice: 'notRun' }],
    ],
    ['a notice about a message to the team', [TEAM_MESSAGE, NOTICE, 'user: Hi'], [{ text: 'Hi' }]],
    [
      'a steering message',
      ['user: Hi', calls('One.', 'c'), steer('Left'), 'assistant: Two.'],
      [
        {},
        { text: 'One.', status: 'done', steps: [{ status: 'done' }] },
        { role: 'user', text: 'Left' },
        { text: 'Two.' },
      ],
    ],
    [
      'a steering message that was sent again',
      ['user: Hi', steer('Go  left'), 'user: And?', 'user: Go left'],
      [{}, { text: 'And?' }, { text: 'Go left' }],
    ],
    [
      'a steering message that is said again much later',
      [steer('Left'), 'user: 1', 'user: 2', 'user: 3', 'user: Left'],
      [{ text: 'Left' }, {}, {}, {}, {}],
    ],
    [
      'a message that continues another chat',
      ['user: [RUVO CONTINUE]\nThey met.\n[/RUVO CONTINUE]\n\nAnd?'],
      [{ text: 'And?', contextBefore: { summary: 'They met.', continued: true } }],
    ],
    [
      'rows that are nobody’s business',
      ['system: x', { role: 'user', content: 'x', display_kind: 'hidden' }, 'user: [CONTEXT SUMMARY] x'],
      [],
    ],
  ])('%s', (_what, told, turns) => {
    // No records are passed, so the status comes from the rows alone. An empty expected list means
    // that no turn may appear.
    expect(messagesToTurns(rows(...told))).toMatchObject(turns);
  });

  // The same rows without `running` give a stopped turn with a failed step, as in the case of a
  // call without a result.
  it('of a run that goes on are never cut off', () => {
    const history = rows('user: Hi', calls('One.', 'c'));
    expect(messagesToTurns(history, [], { running: true })).toMatchObject([
      {},
      { status: 'done', steps: [{ status: 'done' }] },
    ]);
    // The open answer follows no user message at all, a notice, or a message to the team. The last
    // two start a new answer behind the last real prompt, at row 0, so it still counts as running.
    for (const before of [[], ['user: Hi', 'assistant: One.', NOTICE], ['user: Hi', TEAM_MESSAGE]]) {
      const turns = messagesToTurns(rows(...before, calls('Two.', 'c')), [], { running: true });
      expect(turns.at(-1)).toMatchObject({ text: 'Two.', status: 'done' });
    }
  });

  it('give a result to the call that it belongs to, not to one that nobody sees', () => {
    // This call makes no step, but its result is stored first. Pairing results with steps by order
    // would show "secret" under the other call.
    const hidden = { id: 'i', function: { name: '_note' } };
    const seen = { id: 'c', function: { name: 'read_file' } };
    const history = rows(
      { role: 'assistant', content: 'One.', tool_calls: [hidden, seen] },
      result('i', 'secret'),
      result('c'),
    );
    expect(messagesToTurns(history)).toMatchObject([{ steps: [{ callId: 'c', result: { text: 'x' } }] }]);
  });

  it('are marked where the server summarized them away', () => {
    const gone = { ruvo_compacted: true };
    const summary = { ruvo_summary: { text: ' They met. ', fallback: true } };
    const history = rows(
      { role: 'user', content: 'a', ...gone },
      { role: 'assistant', content: 'b', ...gone },
      { role: 'user', content: 'c' },
    );
    // Copies the row instead of changing it, so that `history` still lacks a summary for the
    // second expectation.
    const withSummary = history.map((row, index) => (index === 2 ? { ...row, ...summary } : row));
    const marks = [{ compacted: true }, { compacted: true }];
    expect(messagesToTurns(withSummary)).toMatchObject([
      ...marks,
      { contextBefore: { summary: 'They met.', fallback: true } },
    ]);
    // Without a stored summary the gap is still marked, with null as its text.
    expect(messagesToTurns(history)).toMatchObject([
      ...marks,
      { contextBefore: { summary: null, fallback: false } },
    ]);
  });

  it('know a step by the same id each time', () => {
    // The call id "c" occurs in two rows, so it cannot tell the steps apart by itself.
    const told = rows('user: Hi', calls('One.', 'c', 'd'), calls('Two.', 'c'), 'assistant: Three.');
    const ids = () => messagesToTurns(told)[1]?.steps.map(({ id }) => id);
    // Also fails if the turn is missing, since a set made from undefined is empty.
    expect(new Set(ids()).size).toBe(3);
    // Each call of ids() rebuilds the turns, so ids must follow from the rows and not be made
    // anew.
    expect(ids()).toEqual(ids());
  });
});

describe('the record of how a run ended', () => {
  // Text and start time agree with the "user: Hi" row that `ended` puts first, so that the record
  // can be paired with it.
  const run = (outcome: Partial<RunOutcome>): RunOutcome => ({
    state: 'cancelled',
    userText: 'Hi',
    startedAt: AT * 1000,
    ...outcome,
  });
  // Takes the last turn. With no further rows, that is an answer made from the record alone.
  const ended = (outcome: Partial<RunOutcome>, ...told: (string | MessageRow)[]) =>
    messagesToTurns(rows('user: Hi', ...told), [run(outcome)]).at(-1);

  // A failure whose error repeats the finished answer is a false alarm, so the rows decide and the
  // turn is done. A completed run's record is dropped before it reaches the turn.
  it.each<[string, Partial<RunOutcome>, (string | MessageRow)[], object]>([
    [
      'a stop',
      {},
      [calls('One.', 'c')],
      { status: 'stopped', stopReason: { kind: 'user' }, steps: [{ stopped: true }] },
    ],
    ['a stop for the next message', { by: 'send_now' }, ['assistant: One.'], { status: 'done' }],
    [
      'a failure before any row',
      { state: 'failed', error: 'No credit' },
      [],
      { role: 'assistant', status: 'error', error: 'No credit' },
    ],
    [
      'a failure that is the answer',
      { state: 'failed', error: 'All done' },
      [{ role: 'assistant', content: 'All done', finish_reason: 'stop' }],
      { status: 'done' },
    ],
    [
      'a chat that is too long',
      { state: 'failed', error: 'It has grown too large to send to x' },
      [],
      { errorCode: 'context_full' },
    ],
    [
      'a restart of the server',
      { state: 'interrupted' },
      ['assistant: One.'],
      { status: 'error', notice: 'interrupted' },
    ],
    ['a run that went well', { state: 'completed' }, ['assistant: One.'], { status: 'done' }],
  ])('%s', (_what, outcome, told, turn) => {
    expect(ended(outcome, ...told)).toMatchObject(turn);
  });

  it('brings back the calls that were cut off before they were stored', () => {
    // Half a second after the row of "a" (AT + 1) and before that of "c" (AT + 2), so the restored
    // step belongs between them.
    const stoppedSteps = [
      { callId: 'b', name: 'terminal', args: { command: 'ls' }, startedAt: (AT + 1.5) * 1000 },
    ];
    const turn = ended(
      { stoppedSteps, stoppedCalls: ['b'] },
      calls('One.', 'a'),
      calls('', 'c'),
      result('a'),
      result('c'),
    );
    // The order is the point: adding "b" at the end would fail here.
    expect(turn?.steps).toMatchObject([
      { callId: 'a', status: 'done' },
      { callId: 'b', stopped: true },
      { callId: 'c', status: 'done' },
    ]);
  });
});
