/*
 * Checks how workspaces are sorted, how chats are grouped under them, and what stands in for a
 * missing emoji. Small builders repeat the id as name or title, so results can be compared as
 * short lists of ids.
 */
import type { Workspace } from '@ruvo/client/account/workspace-types';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { expect, test } from 'vitest';
import { sortWorkspaces, workspaceSections, wsEmoji } from './workspace-lists';

const workspace = (id: string, changes: Partial<Workspace> = {}) =>
  ({ id, name: id, lastActiveAt: 1, pinned: false, archived: false, ...changes }) as Workspace;
/**
 * Without a place the workspace is null, which means known to be in none; undefined could mean
 * unknown.
 */
const row = (id: string, place?: string): SessionRow => ({
  id,
  title: id,
  workspace: place ? { id: place, name: place } : null,
});

test('pinned ones come first, archived ones last, and ties stay as they are', () => {
  // Rank goes before time: pinned is -1, plain 0, archived and pinned 2 - 1 = 1, archived 2, so
  // the latter stays last despite its 9.
  const sorted = sortWorkspaces([
    workspace('archived', { archived: true, lastActiveAt: 9 }),
    workspace('archived and pinned', { archived: true, pinned: true }),
    workspace('tie 1'),
    workspace('tie 2'),
    workspace('latest', { lastActiveAt: 5 }),
    workspace('pinned', { pinned: true }),
  ]);
  expect(sorted.map(({ id }) => id)).toEqual([
    'pinned',
    'latest',
    'tie 1',
    'tie 2',
    'archived and pinned',
    'archived',
  ]);
});

test('each workspace has its chats, and those of hidden ones come last', () => {
  const rows = [
    row('1', 'a'),
    row('2', 'old'),
    row('3'),
    row('4', 'unknown'),
    row('5', 'a'),
    row('6', 'old'),
  ];
  const shown = workspaceSections(rows, [
    workspace('b'),
    workspace('a'),
    workspace('old', { archived: true }),
  ]);
  // Chat 3 has no workspace, 2 and 6 are in the archived one, and 4 is in one that isn't listed.
  expect(shown.map(({ key, data }) => [key, data.map(({ id }) => id).join('')])).toEqual([
    ['b', ''],
    ['a', '15'],
    ['none', '3264'],
  ]);
});

test('an old chat that nobody has told of is in no group, and not in that of none', () => {
  // Places 0 to 49 count as in none even without a label; place 50 is the first to count as
  // unknown.
  const rows = Array.from({ length: 51 }, (_, index) => ({ id: String(index), title: null }));
  expect(workspaceSections(rows, []).map(({ data }) => data.length)).toEqual([50]);
});

test('without an emoji there is a folder', () => {
  expect([undefined, { emoji: '' }, { emoji: '🎯' }].map(wsEmoji)).toEqual(['📁', '📁', '🎯']);
});
