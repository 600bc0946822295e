import type { WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import { expect, test } from 'vitest';
import { workspaceChats } from './workspace-chats';
import { writtenBrief } from './written-brief';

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
  expect(chats.map(({ id, title, summary }) => [id, title, summary])).toEqual([
    ['a', 'Newer name', 'Done'],
    ['c', null, 'Hello'],
    ['b', 'b as logged', 'Done'],
  ]);
});
