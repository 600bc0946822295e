/*
 * Feeds short series of chat events through `applyEvent` and checks the turn that comes out: its
 * thinking, text, steps, approvals and end. The small builders below write the events, and `after`
 * folds them into a turn, which can be passed in again to go on from there. Time moves one second
 * per event, so expected times can be counted off. Many cases use `toBe` on the turn itself,
 * because an event or merge that changes nothing must return the same object.
 */
import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import { describe, expect, it } from 'vitest';
import type { ChatEvent } from '../chats/chat-events';
import { applyEvent } from './apply-event';
import { setApproval, tappedOutcome } from './approval-answers';
import { finish, lostTurn, markInterrupted } from './end-turn';
import { mergeTranscript } from './merge-transcript';
import { assistantTurn, userTurn } from './new-turns';
import { runError } from './run-end';
import type { Turn } from './turns';

/**
 * The body becomes the event's `raw`. The fields are spread beside it, for what the client reads
 * from the event itself, such as `name` or `delta`.
 */
type Told = [type: string, body?: JsonRecord, fields?: Partial<ChatEvent>];

/**
 * A fixed start, so that the second event is at START + 2000.
 */
const START = 1_000_000;

/** A turn after these events, one second apart. */
const after = (events: Told[], turn: Turn = assistantTurn(START)): Turn =>
  events.reduce(
    (live, [type, raw = {}, fields], index) =>
      applyEvent(live, { type, raw, ...fields }, START + (index + 1) * 1000),
    turn,
  );

/**
 * Streamed text has its delta on the event, while reasoning has it in the body.
 */
const say = (delta: string): Told => ['assistant.delta', {}, { delta }];
const whole = (content: string): Told => ['assistant.completed', { content }];
const think = (delta: string): Told => ['reasoning.delta', { delta }];
const start = (name: string, tool_call_id?: string, args?: JsonRecord): Told => [
  'tool.started',
  { tool_call_id, args },
  { name },
];
const end = (name: string, tool_call_id?: string, result?: unknown): Told => [
  'tool.completed',
  { tool_call_id, result },
  { name },
];
/**
 * The run is the same for each request, and a null id stands for a server that gives none.
 */
const ask = (requestId: string | null, command = 'rm', description = ''): Told => [
  'approval.request',
  {},
  { approval: { runId: 'r', requestId, command, description, choices: ['once', 'deny'] } },
];
/**
 * Without a `request_id` in the body, the answer goes to the request that is pending.
 */
const answer = (body: JsonRecord): Told => ['approval.responded', { run_id: 'r', ...body }];

describe('reasoning', () => {
  it('stands in paragraphs, one for each time that the model thinks', () => {
    // Two pieces in a row join to "Hmm.", and the text between them and the next one starts a new
    // paragraph. Progress of "_reasoning" counts as thinking, not as a tool's progress.
    const thought = after([
      think('Hm'),
      think('m.'),
      say('Yes.'),
      ['tool.progress', { tool_name: '_reasoning', delta: 'Or no.' }],
    ]);
    expect(thought).toMatchObject({ thinking: 'Hmm.\n\nOr no.', thinkingLive: true });
    // Text ends the thinking.
    expect(after([say('x')], thought).thinkingLive).toBe(false);
  });
});

describe('text', () => {
  // A whole message replaces what streamed since the last tool or whole message, rather than
  // adding to it: "Hello word", with a piece lost, becomes "Hello, world". A mere beginning of the
  // streamed text is ignored, as is a placeholder. Behind a tool the same short text is a message
  // of its own, so "No" gets its paragraph after "No, not 5.", but saying it twice in a row adds
  // nothing. The final response corrects the last message or, if nothing streamed, becomes the
  // text.
  it.each<[string, Told[], string]>([
    ['grows by what streams', [say('He'), say('llo')], 'Hello'],
    ['gives way to the whole message', [say('He'), whole('Hello')], 'Hello'],
    [
      'is complete, and not told twice, when pieces got lost',
      [say('Hello'), say(' wor'), say('d'), whole('Hello, world')],
      'Hello, world',
    ],
    ['does not shrink', [say('Hello'), whole('He')], 'Hello'],
    [
      'takes the server’s corrections',
      [say('"5 €", see a.pdf'), whole('“6 €”, see a.pdf')],
      '“6 €”, see a.pdf',
    ],
    [
      'takes corrections that come with the end',
      [say('It is 5.'), whole('It is 5.'), ['run.completed', { final_response: 'It is 6.' }]],
      'It is 6.',
    ],
    [
      'has a short last message, whatever was said before',
      [say('No, not 5.'), start('x', 'c'), whole('No'), whole('No'), whole('5')],
      'No, not 5.\n\nNo\n\n5',
    ],
    [
      'is not told twice by a message that was complete before its tool',
      [say('Wait.'), start('x', 'c'), whole('Wait.'), say('Done.'), whole('Wait.')],
      'Wait.\n\nDone.',
    ],
    ['begins anew behind a whole message', [say('One.'), whole('One.'), say('Two.')], 'One.\n\nTwo.'],
    [
      'is not taken back by a message that is told twice',
      [say('One.'), whole('One.'), start('x', 'c'), say('Two'), whole('One.'), say('!')],
      'One.\n\nTwo!',
    ],
    [
      'is not told twice when the run ends with a tool',
      [say('Done.'), whole('Done.'), start('x', 'c'), ['run.completed', { final_response: 'Done.' }]],
      'Done.',
    ],
    ['is more than a placeholder', [say('Hello'), whole('(empty)')], 'Hello'],
    [
      'keeps the messages before the last tool',
      [say('One.'), start('x', 'c'), say('Tw'), whole('Two, and more.')],
      'One.\n\nTwo, and more.',
    ],
    [
      'stays when the run was interrupted',
      [say('Half an ans'), ['run.completed', { interrupted: true }]],
      'Half an ans',
    ],
    ['comes with the end when nothing streamed', [['run.completed', { final_response: 'Hello' }]], 'Hello'],
  ])('%s', (_what, events, text) => {
    expect(after(events).text).toBe(text);
  });

  it('is no notice of the server', () => {
    // This exact sentence comes from the server as if the model had said it.
    const notice =
      'This turn did not complete. Some actions may already have run; verify their effects before resending.';
    const told = after([
      say('One.'),
      start('x', 'c'),
      say(notice),
      ['run.completed', { final_response: notice }],
    ]);
    // It is taken out of the text and becomes a notice, and the turn is an error although the run
    // reports that it completed.
    expect(told).toMatchObject({ text: 'One.', notice: 'partial', status: 'error' });
  });
});

describe('tool calls', () => {
  // One call that holds several. The name that begins with an underscore gets no step.
  const batch = { calls: [{ name: 'read_file' }, { name: '_note' }, { name: 'web_search' }] };

  it('of a batch begin and end together, each with its own result', () => {
    const running = after([start('tool_call', 'c', batch)]);
    expect(running.steps).toMatchObject([
      { name: 'read_file', callId: 'c', status: 'running' },
      { name: 'web_search' },
    ]);
    // The result is a JSON list, matched by position with the two visible steps: `ok` false makes
    // the first fail, and "found" goes to the second.
    const { steps } = after([end('tool_call', 'c', '[{"ok":false},"found"]')], running);
    expect(steps).toMatchObject([{ status: 'failed' }, { status: 'done', result: { text: 'found' } }]);
  });

  it('without an id end one at a time', () => {
    // With nothing but the name to go by, an end closes the first of the two running steps.
    const { steps } = after([start('read_file'), start('read_file'), end('read_file')]);
    expect(steps.map(({ status }) => status)).toEqual(['done', 'running']);
  });

  it('never take the result of another call', () => {
    // The transcript lists calls and results as separate rows, joined by the call id.
    const calls = (id: string) => ({ role: 'assistant', tool_calls: [{ id, name: 'browser_click' }] });
    const failure = { role: 'tool', tool_call_id: 'b', content: 'Error: no such button' };
    const running = after([start('browser_click', 'a')]);
    // The step knows its id "a", so the failure of "b" isn't its own, even though the tool is the
    // same.
    expect(mergeTranscript(running, [calls('b'), failure])).toBe(running);
    expect(mergeTranscript(running, [calls('a'), failure])).toBe(running);
    const unnamed = after([start('browser_click')]);
    // A step without an id can be matched by name, and so takes the result of "b".
    expect(mergeTranscript(unnamed, [calls('b'), failure]).steps).toMatchObject([{ status: 'failed' }]);
  });

  // The end makes a step that starts and ends at the same moment. The second end and the late
  // start find that step by its id, so it is neither doubled nor set running again.
  it('leave a trace when only their end arrives, and one only', () => {
    const { steps } = after([
      end('read_file', 'c', 'x'),
      end('read_file', 'c', 'x'),
      start('read_file', 'c'),
    ]);
    expect(steps).toMatchObject([
      { name: 'read_file', status: 'done', startedAt: START + 1000, endedAt: START + 1000 },
    ]);
  });

  it('take a result that comes late', () => {
    // The third event brings an error, which turns the finished step into a failed one, but it
    // still ended with the second event.
    const ended = after([
      start('read_file', 'c'),
      end('read_file', 'c'),
      end('read_file', 'c', 'Error: none'),
    ]);
    expect(ended.steps).toMatchObject([{ status: 'failed', endedAt: START + 2000 }]);
  });

  it('show their progress while they run', () => {
    const report = (body: JsonRecord): Told => ['tool.progress', { tool_call_id: 'c', ...body }];
    const working = after([start('x', 'c'), report({ percent: 20 }), report({ message: 'Half' })]);
    // Reports add up, as the second one has no percent and keeps the 20.
    expect(working.steps[0]?.progress).toEqual({ percent: 20, message: 'Half' });
    expect(after([report({ message: 'Half' })], working)).toBe(working);
    // Progress is gone once the step ends.
    expect(after([end('x', 'c')], working).steps[0]?.progress).toBeUndefined();
  });
});

describe('approvals', () => {
  // A denial stays a denial even when the timer gave it. Otherwise `via` decides the state before
  // the choice does, and an answer that says nothing counts as approval.
  it.each<[JsonRecord, object]>([
    [
      { choice: 'session', via: 'timer' },
      { state: 'timer', timerAfter: 20, scope: 'session' },
    ],
    [{ choice: 'once', via: 'auto' }, { state: 'auto' }],
    [{ choice: 'deny', via: 'timer' }, { state: 'denied' }],
    [{ choice: 'always' }, { state: 'always' }],
    [{}, { state: 'approved' }],
  ])('answered with %j', (body, state) => {
    // The id picks the second request, although the first has waited longer.
    const { approvals } = after([ask('1'), ask('2'), answer({ request_id: '2', ...body })]);
    expect(approvals).toMatchObject([{ state: 'pending' }, state]);
  });

  it('are answered once and expire with the run', () => {
    const denied = after([ask('1'), ask('2'), answer({ request_id: '1', choice: 'deny' })]);
    // The first answer holds: allowing later doesn't undo a denial.
    expect(after([answer({ request_id: '1', choice: 'once' })], denied)).toBe(denied);
    // Completion expires the request that is still open and leaves the answered one as it was.
    expect(after([['run.completed']], denied)).toMatchObject({
      status: 'done',
      approvals: [{ state: 'denied' }, { state: 'expired' }],
    });
  });

  it.each([['1'], [null]])('with the id %s show what the run asks now, and keep what was answered', (id) => {
    // Three requests share an id and none was answered, so the latest takes the place of the
    // others.
    const asked = after([ask(id, 'ls'), ask(id, 'mail', 'to Ann'), ask(id, 'mail', 'to Bob')]);
    expect(asked.approvals).toMatchObject([{ description: 'to Bob', state: 'pending' }]);
    expect(after([ask(id, 'mail', 'to Bob')], asked)).toBe(asked);
    // Once answered, a request is kept, and a new one with the same id stands behind it. The last
    // denial therefore hits "rm", not the approved "mail".
    const next = after([answer({ choice: 'once' }), ask(id, 'rm'), answer({ choice: 'deny' })], asked);
    expect(next.approvals).toMatchObject([{ state: 'approved' }, { command: 'rm', state: 'denied' }]);
  });

  // The equal request takes the place of the answered one and is pending again, so the list still
  // has one entry.
  it('without an id can ask the same once more', () => {
    const again = after([ask(null), answer({ choice: 'once' }), ask(null)]);
    expect(again.approvals).toMatchObject([{ state: 'pending' }]);
  });

  // The run is over, so a request that comes now can't be answered and is expired from the start.
  it('that come after the end wait for nobody', () => {
    expect(after([say('Done.'), ['run.completed'], ask('1')]).approvals).toMatchObject([
      { state: 'expired' },
    ]);
  });

  it('take what the user tapped, unless somebody was faster', () => {
    expect(tappedOutcome('session', { ok: true })).toEqual({ state: 'approved', scope: 'session' });
    // If the tap came too late, the answer that was given before it counts, whatever was tapped.
    // Without such an answer the request has expired.
    expect(tappedOutcome('deny', { ok: false, answered: { choice: 'session', via: 'timer' } })).toEqual({
      state: 'timer',
      timerAfter: 20,
    });
    expect(tappedOutcome('once', { ok: false, answered: { choice: 'session', via: 'auto' } })).toEqual({
      state: 'auto',
      scope: 'session',
    });
    expect(tappedOutcome('once', { ok: false })).toEqual({ state: 'expired' });
    const asked = after([ask('1', 'ls'), answer({ choice: 'once' }), ask('1', 'rm')]);
    // Both have the id "1", so the id alone doesn't tell them apart.
    const [settled, open] = asked.approvals ?? [];
    expect(setApproval(asked, open!, 'sending').approvals).toMatchObject([settled, { state: 'sending' }]);
    // With another command it is no longer the request on the screen, and nothing is marked.
    expect(setApproval(asked, { ...open!, command: 'pwd' }, 'sending')).toBe(asked);
  });
});

describe('the end', () => {
  it('is an error when nothing came of the run that a person could see', () => {
    expect(after([start('todo', 'c'), end('todo', 'c'), ['run.completed']]).status).toBe('error');
    // A card that was refused shows nothing, so it can't make up for the missing text either.
    const refused = end('ui_show', 'c', '{"ok":false}');
    expect(after([start('ui_show', 'c'), refused, ['run.completed']]).status).toBe('error');
  });

  // A card, or a request to connect a service, is something the person sees, so the run needs no
  // text to be done.
  it.each([
    ['ui_show', { card_id: 'a' }],
    ['ui_update', { card_id: 'a' }],
    ['connectors', { connect: { id: 'google', need: 'connect' } }],
  ])('is an answer when all that came of the run is what %s shows', (tool, result) => {
    const args = { action: 'connect' };
    const shown = after([start(tool, 'c', args), end(tool, 'c', JSON.stringify(result)), ['run.completed']]);
    expect(shown.status).toBe('done');
  });

  // The server's error text is used when there is one, and a general sentence when not. A code the
  // client knows goes before the text, so "x" isn't shown to somebody who was signed out. A
  // context that is full is recognised by the message, here inside an object and under an unknown
  // code.
  it.each<[JsonRecord, object]>([
    [{ code: 'agent_error', error: 'No credit.' }, { error: 'No credit.' }],
    [{ code: 'agent_error' }, { error: 'Something went wrong.' }],
    [
      { code: 'signed_out', error: 'x' },
      { notice: 'interrupted', stopCause: 'signed_out', error: expect.stringContaining('signed out') },
    ],
    [
      { code: 'x', error: { message: 'It has grown too large to send to the model' } },
      { errorCode: 'context_full' },
    ],
  ])('of a run that failed with %j', (body, turn) => {
    expect(after([['run.failed', body]])).toMatchObject({ status: 'error', ...turn });
  });

  it('takes the steps with it that the stop made fail', () => {
    const failed = (id: string): Told[] => [
      start('x', id),
      ['tool.failed', { tool_call_id: id }, { name: 'x' }],
    ];
    // "a" fails at second 2, "c" at second 5, and the stop comes at second 6. The failure just
    // before the stop is put down to it, the one four seconds earlier isn't. "b" was still running
    // and is stopped too.
    const { status, steps } = after([...failed('a'), start('x', 'b'), ...failed('c'), ['run.cancelled']]);
    expect(status).toBe('stopped');
    expect(steps.map(({ stopped }) => stopped)).toEqual([undefined, true, true]);
  });

  // An ended turn can't end again, neither as stopped nor as lost. A tool that starts after the
  // end gets a step that is done at once, since nothing would ever finish it.
  it('comes once', () => {
    const done = after([say('Hello'), ['run.completed']]);
    expect(finish(done, 'stopped')).toBe(done);
    expect(lostTurn(done)).toBe(done);
    expect(lostTurn(assistantTurn()).error).toContain('The connection closed');
    expect(after([start('x', 'late')], done).steps).toMatchObject([{ status: 'done' }]);
  });

  it('of an interrupted chat is marked on its last answer', () => {
    const [prompt, done] = [userTurn('Hi'), after([say('Hello'), ['run.completed']])];
    // Without an answer to mark, a turn that carries the notice is added behind the prompt.
    expect(markInterrupted([prompt], 'app_quit')).toMatchObject([
      {},
      { notice: 'interrupted', stopCause: 'app_quit' },
    ]);
    const marked = markInterrupted([prompt, done]);
    // An answer that is there is marked itself and keeps its id, even if it was done.
    expect(marked).toMatchObject([{}, { id: done.id, status: 'error', notice: 'interrupted' }]);
    expect(markInterrupted(marked)).toBe(marked);
    // Marking again changes nothing unless it brings a cause that wasn't known before.
    expect(markInterrupted(marked, 'app_quit')).toMatchObject([{}, { stopCause: 'app_quit' }]);
  });
});

it('says why a run failed in the server’s words when it has none of its own', () => {
  // The empty message is passed over for the one that says something.
  expect(runError({ messages: [{ content: 'Out of paper' }, { content: '' }] })).toBe('Out of paper');
  // A known code has its own sentence, which goes before the server's "x".
  expect(runError({ code: 'run_lost', error: 'x' })).toBe('Ruvo lost track of this run. Try again.');
  expect(runError(null)).toBe('The run failed.');
});
