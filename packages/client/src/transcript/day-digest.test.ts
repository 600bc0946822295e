/*
 * These tests run a whole day's calls through summarizeToday and compare the resulting rows,
 * files, counts and chat order. Separate cases check allowedSteps, which drops the steps that a
 * denial points at, and memoryToday, which counts facts through nested topics. The helper `call`
 * uses the tool name as the step's id, so results can be compared by name alone, and `none`
 * supplies the empty inputs with a day that starts at 100.
 */
import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import { expect, it } from 'vitest';
import { allowedSteps, localISODate, memoryToday, summarizeToday } from './day-digest';
import type { ToolStep, TurnApproval } from './turns';

const call = (name: string, args: JsonRecord = {}, status: ToolStep['status'] = 'done'): ToolStep => ({
  id: name,
  name,
  args,
  preview: null,
  status,
  endedAt: null,
  textOffset: 0,
});
const none = { log: [], connections: [], since: 100 };

it('tells what the day’s calls touched', () => {
  const notion = { id: 'c9', name: 'My Notion', state: 'connected' };
  const digest = summarizeToday({
    ...none,
    connections: [notion, { id: 'x', name: 'Old', state: 'expired' }],
    chats: [
      {
        sessionId: 'a',
        title: 'A',
        calls: [
          call('terminal', { command: 'ls' }),
          call('read_file', { path: 'x/notes.txt' }),
          call('read_file', { path: 'lost.txt' }, 'failed'),
          call('read_file', { path: 'ostrel-file:f_abcdefghij2345672345' }),
          call('browser_open', { url: 'https://www.a.test/1' }),
          call('web_fetch', { url: 'https://a.test/2' }),
          call('browser.open', { url: 'https://b.test' }),
          call('mcp_mynotion_search_pages'),
          call('todo'),
          call('_note'),
        ],
      },
      {
        sessionId: 'b',
        title: 'B',
        lastAt: 5,
        calls: [call('patch', { path: 'notes.txt' }), call('read_file', { file: 'notes.txt' })],
      },
    ],
  });
  // The computer's 6 are the command and three reads in chat a plus the patch and read in chat b.
  // Opening and fetching pages on a.test share one row.
  expect(digest.apps.map(({ id, count, verbs }) => [id, count, verbs])).toEqual([
    ['computer', 6, ['Ran a command', 'Read', 'Edited']],
    ['browser:own', 1, ['Opened b.test']],
    ['c9', 1, ['Search pages']],
    ['a.test', 2, ['Opened', 'Read']],
  ]);
  expect(digest).toMatchObject({
    commands: 1,
    payments: 0,
    filesRead: [{ name: 'notes.txt', chats: 2 }],
    filesChanged: [{ name: 'notes.txt', chats: 1 }],
    access: [{ connectionId: 'c9', account: null, usedToday: true }],
    chats: [
      { sessionId: 'b', steps: 2 },
      { sessionId: 'a', steps: 8, lastAt: 0 },
    ],
    empty: false,
  });
});

it.each<[why: string, approvals: Partial<TurnApproval>[], done: string]>([
  ['what was denied wasn’t done', [{}], 'ls mail'],
  ['what was allowed was', [{ state: 'approved' }], 'ls mail rm'],
  ['nobody can tell where an older server asked', [{ after: undefined }], 'ls mail rm'],
  ['a helper asks about its own steps', [{ helper: {} as TurnApproval['helper'] }], 'ls mail rm'],
  ['of calls that begin together, the question names one', [{ command: 'ls' }], 'mail rm'],
  ['each question is about another one', [{}, {}], 'ls'],
])('%s', (_, approvals, done) => {
  const steps = ['ls', 'mail', 'rm'].map((command) => call(command, { command }, 'failed'));
  // All three steps had begun when the question came. Its empty command matches none of them, so
  // the last one, rm, is taken unless a case overrides this.
  const asked = { state: 'denied', after: { tools: 3 }, command: '' } as TurnApproval;
  const turn = { steps, approvals: approvals.map((more) => ({ ...asked, ...more })) };
  expect(
    allowedSteps(turn)
      .map(({ name }) => name)
      .join(' '),
  ).toBe(done);
});

it('counts the answers that the user gave since the day began', () => {
  // The times run from 99 to 102, so the denial falls just before the day's start at 100, while
  // `always` at exactly 100 still counts.
  const log = ['deny', 'always', 'once', 'session'].map((choice, index) => ({
    id: choice,
    ts: 99 + index,
    summary: '',
    choice,
  }));
  const digest = summarizeToday({ ...none, log, chats: [] });
  expect(digest.approvals.map(({ choice }) => choice)).toEqual(['session', 'approved', 'always']);
  expect(digest).toMatchObject({ approvedCount: 3, deniedCount: 0, alwaysCount: 1 });
  expect(
    summarizeToday({ ...none, chats: [{ sessionId: 'a', title: '', calls: [call('todo')] }] }),
  ).toMatchObject({ empty: true, chats: [{ steps: 0 }] });
});

it('counts the facts of a day at every depth', () => {
  const fact = (source: string, date = '2026-05-01') => ({ source, date });
  const tree = [
    {
      facts: [fact('user'), fact('import')],
      children: [{ facts: [fact('chat'), fact('chat', '2026-04-30')] }],
    },
  ];
  // Months count from 0, so 4 is May. The imported fact and the one from 30 April are left out.
  expect(memoryToday(tree, localISODate(new Date(2026, 4, 1).getTime()))).toEqual({ learned: 1, added: 1 });
});
