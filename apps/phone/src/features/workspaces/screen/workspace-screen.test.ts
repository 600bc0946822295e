import type { WorkspaceDetail, WorkspaceTodo } from '@ruvo/client/account/workspace-types';
import type { Todo } from '@ruvo/protocol/time/todos';
import { expect, test } from 'vitest';
import { writtenBrief } from '#/features/workspaces/state/written-brief';
import { nextSteps } from './next-steps';
import { workspaceChats } from './workspace-chats';

test('a written brief keeps to what the server takes', () => {
  const lines = Array.from({ length: 31 }, (_, n) => `line ${n}`);
  const { summary, done, facts } = writtenBrief({
    summary: ` ${'s'.repeat(900)}`,
    done: lines.join('\n \n'),
    facts: `${'f'.repeat(250)}\n${lines.join('\n')}`,
  });
  expect(summary).toHaveLength(800);
  expect(done).toEqual(lines.slice(1));
  expect(facts).toEqual(lines.slice(11));
  expect(writtenBrief({ summary: '', done: 'd'.repeat(250), facts: '' }).done[0]).toHaveLength(200);
});

test('the log tells of a workspace’s chats, and the list of those that it doesn’t', () => {
  const entry = (sessionId: string, updatedAt: number) => ({
    sessionId,
    title: `${sessionId} as logged`,
    summary: 'Done',
    next: ['More'],
    updatedAt,
  });
  const workspace = { id: 'w', log: [entry('a', 2e12), entry('b', 1e12)] } as unknown as WorkspaceDetail;
  const here = { workspace: { id: 'w', name: 'W' } };
  const chats = workspaceChats(
    workspace,
    [
      { id: 'a', title: 'Newer name', ...here },
      { id: 'b', title: null, ...here },
      { id: 'c', title: null, preview: '**Hello**', last_active: 1.5e9, ...here },
      { id: 'd', title: 'Elsewhere' },
    ],
    3e12,
  );
  // Chat c has its time in seconds, and 1.5e9 becomes 1.5e12 milliseconds, between a at 2e12 and b
  // at 1e12. If it had fallen back to now, 3e12, it would come first. Chat d has no workspace and
  // is left out.
  expect(chats.map(({ id, title, summary }) => [id, title, summary])).toEqual([
    ['a', 'Newer name', 'Done'],
    ['c', null, 'Hello'],
    ['b', 'b as logged', 'Done'],
  ]);
});

test('next steps are as the todos are, and none is there twice', () => {
  const step = (id: string, done = false) => ({ id, title: id, done }) as WorkspaceTodo;
  const todo = (id: string, more: Partial<Todo> = {}) =>
    ({ id, title: id, doneAt: null, listId: 'own', syncState: 'synced', ...more }) as Todo;
  const known = [
    todo('a', { doneAt: 'today' }),
    todo('b'),
    todo('elsewhere', { listId: 'other' }),
    todo('draft', { title: 'c', syncState: 'pending' }),
    todo('draft 2', { title: 'b', syncState: 'pending' }),
  ];
  const told = [step('a'), step('b'), step('c'), step('old', true)];
  const steps = nextSteps({ todos: told, todoListId: 'own' }, new Map(known.map((one) => [one.id, one])));
  expect(steps.map(({ id, title, done }) => `${id} ${title}${done ? '!' : ''}`)).toEqual([
    'a a!',
    'b b',
    'old old!',
    'draft c',
    'draft 2 b',
  ]);
});
