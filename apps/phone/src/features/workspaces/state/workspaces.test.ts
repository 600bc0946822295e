import '#/state/testing/mock-phone';
import type { Workspace, WorkspaceDetail, WorkspaceSuggestion } from '@ruvo/client/account/workspace-types';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { reply } from '@ruvo/client/testing/scripted-fetch';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn } from '#/state/testing/phone';
import { setSessionWorkspace } from './chat-moves';
import { createWorkspaceFor, newChatInWorkspace } from './new-in-workspaces';
import { dismissSuggestion } from './suggestions';
import {
  addWorkspaceTodo,
  deleteWorkspace,
  saveBrief,
  toggleWorkspaceTodo,
  updateWorkspace,
} from './workspace-actions';
import { onWorkspaceFrame } from './workspace-events';
import { loadSuggestion, loadWorkspace, loadWorkspaces } from './workspace-loads';
import { getWorkspaces, resetWorkspaces } from './workspaces-store';

const network = new UnluckyNetwork(1, false, () => reply({}));
liveOn(network);

const summary = (id: string, changes: Partial<Workspace> = {}): Workspace => ({
  id,
  name: id,
  kind: 'general',
  status: 'active',
  pinned: false,
  archived: false,
  lastActiveAt: 1,
  sessionCount: 0,
  openTodos: 0,
  todoListId: `todos of ${id}`,
  ...changes,
});
const todo = (id: string, done = false) => ({
  id,
  title: id,
  done,
  assignee: 'me',
  dueDate: null,
  sessionId: null,
});
const detail = (id: string, changes: Partial<WorkspaceDetail> = {}): WorkspaceDetail => ({
  ...summary(id),
  brief: { summary: '', done: [], facts: [] },
  briefVersion: 1,
  todos: [todo('a'), todo('b', true)],
  log: [],
  ...changes,
});

const refusal = new OstrelApiError(503, 'busy', 'Busy.');
const lost = new TypeError('Failed to fetch');
const shown = () => getWorkspaces().list?.map(({ name, pinned }) => (pinned ? `${name}!` : name));
const labels = () => getState().sessions.map(({ workspace }) => workspace?.name ?? null);
const todos = () =>
  getWorkspaces()
    .details.get('x')
    ?.todos.map(({ title, done }) => (done ? `${title}!` : title));

/** An answer that comes when the test says so. */
function held<T>() {
  let settle = { give: (_: T) => {}, refuse: (_: unknown) => {} };
  const answer = new Promise<T>((give, refuse) => {
    settle = { give, refuse };
  });
  return { answer, ...settle };
}

beforeEach(async () => {
  vi.restoreAllMocks();
  endAccount();
  beginAccount();
  resetWorkspaces();
  setState({ sessions: [{ id: 'chat', title: 'Chat' }] });
  vi.spyOn(ostrel, 'workspaces').mockResolvedValue([summary('x'), summary('y')]);
  vi.spyOn(ostrel, 'workspace').mockImplementation(async (id) => detail(id));
  await loadWorkspaces();
});

test('a change holds against what was asked for before it, and a refusal takes back nothing else', async () => {
  const pin = held<WorkspaceDetail>();
  const rename = held<WorkspaceDetail>();
  vi.spyOn(ostrel, 'updateWorkspace').mockImplementation((_, fields) =>
    'name' in fields ? rename.answer : pin.answer,
  );
  const pinned = updateWorkspace('x', { pinned: true });
  const renamed = updateWorkspace('x', { name: 'X' });
  expect(shown()).toEqual(['X!', 'y']);
  await loadWorkspaces();
  expect(shown()).toEqual(['X!', 'y']);

  pin.refuse(refusal);
  await expect(pinned).rejects.toBe(refusal);
  expect(shown()).toEqual(['X', 'y']);
  rename.give(detail('x', { name: 'X' }));
  await renamed;
  expect(shown()).toEqual(['X', 'y']);
});

test('of several moves of a chat the last one counts, whatever becomes of the others', async () => {
  const [first, second] = [held<object>(), held<object>()];
  const ask = vi
    .spyOn(ostrel, 'setSessionWorkspace')
    .mockImplementation((_, id) => (id === 'x' ? first : second).answer as never);
  const moves = [setSessionWorkspace('chat', 'x'), setSessionWorkspace('chat', 'y')];
  expect(labels()).toEqual(['y']);
  onWorkspaceFrame('session.workspace', { sessionId: 'chat', workspace: { id: 'x', name: 'x' } });
  expect(labels()).toEqual(['y']);
  // On its own way, the second might arrive first.
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(1));
  first.give({ workspace: { id: 'x', name: 'x' } });
  await moves[0];
  expect(labels()).toEqual(['y']);
  second.refuse(refusal);
  await expect(moves[1]).rejects.toBe(refusal);
  expect(labels()).toEqual(['x']);
});

test('next steps show at once, and as they were when the server refuses', async () => {
  await loadWorkspace('x');
  vi.spyOn(ostrel.time, 'updateTodo').mockRejectedValue(refusal);
  const toggled = toggleWorkspaceTodo('x', todo('a'));
  expect(todos()).toEqual(['a!', 'b!']);
  await expect(toggled).rejects.toBe(refusal);
  expect(todos()).toEqual(['a', 'b!']);

  const created = vi.spyOn(ostrel.time, 'createTodo').mockResolvedValue({} as never);
  const reload = held<WorkspaceDetail>();
  vi.spyOn(ostrel, 'workspace').mockReturnValue(reload.answer);
  await addWorkspaceTodo('x', 'c');
  expect(created).toHaveBeenCalledWith({ title: 'c', listId: 'todos of x' });
  expect(todos()).toEqual(['a', 'c', 'b!']);
  reload.give(detail('x', { todos: [todo('a'), todo('d'), todo('b', true)] }));
  await vi.waitFor(() => expect(todos()).toEqual(['a', 'd', 'b!']));

  await expect(addWorkspaceTodo('y', 'c')).rejects.toThrow('This workspace has no todo list.');
});

test('a brief that another has changed meanwhile is refused, and the newer one loaded', async () => {
  await loadWorkspace('x');
  const conflict = new OstrelApiError(409, 'version_conflict', 'Changed.');
  const save = vi.spyOn(ostrel, 'setWorkspaceBrief').mockRejectedValue(conflict);
  const brief = { summary: 'Mine', done: [], facts: [] };
  vi.spyOn(ostrel, 'workspace').mockResolvedValue(detail('x', { briefVersion: 2 }));
  await expect(saveBrief('x', brief, 1)).rejects.toBe(conflict);
  expect(save).toHaveBeenCalledWith('x', brief, 1);
  expect(getWorkspaces().details.get('x')?.briefVersion).toBe(2);
});

test('what was made without an answer isn’t made twice', async () => {
  const create = vi.spyOn(ostrel, 'createWorkspace').mockRejectedValue(lost);
  const move = vi.spyOn(ostrel, 'setSessionWorkspace').mockResolvedValue({ workspace: null });
  await expect(createWorkspaceFor('chat', 'Trip')).rejects.toBe(lost);
  vi.spyOn(ostrel, 'workspaces').mockResolvedValue([summary('x'), summary('new', { name: 'Trip' })]);
  expect(await createWorkspaceFor('chat', 'Trip')).toMatchObject({ id: 'new' });
  expect(create).toHaveBeenCalledTimes(1);
  expect(move).toHaveBeenCalledWith('chat', 'new');

  const begin = vi.spyOn(ostrel, 'createSession').mockResolvedValue({ id: 'fresh', title: null });
  vi.spyOn(ostrel, 'setSessionOrigin').mockResolvedValue(undefined);
  move.mockRejectedValueOnce(lost);
  await expect(newChatInWorkspace('x')).rejects.toBe(lost);
  expect(await newChatInWorkspace('x')).toBe('fresh');
  expect(begin).toHaveBeenCalledTimes(1);
});

test('events rename labels, load once for a burst, and tell what the server did by itself', async () => {
  await loadWorkspace('x');
  const x = (name: string, addedBy: string) => ({ id: 'x', name, addedBy });
  onWorkspaceFrame('session.workspace', { sessionId: 'chat', workspace: x('x', 'user') });
  expect(getWorkspaces().autoAdded).toBeNull();
  const y = { id: 'y', name: 'y', addedBy: 'ruvo' };
  onWorkspaceFrame('session.workspace', { sessionId: 'chat', workspace: y });
  expect(getWorkspaces().autoAdded).toMatchObject({ workspace: y, from: 'x' });
  onWorkspaceFrame('session.workspace', { sessionId: 'chat', workspace: null });
  onWorkspaceFrame('session.workspace', { sessionId: 'chat', workspace: x('x', 'ruvo') });
  expect(getWorkspaces().autoAdded).toMatchObject({ sessionId: 'chat', workspace: { id: 'x' }, from: null });

  const load = vi.spyOn(ostrel, 'workspace').mockClear();
  for (const name of ['1', '2', '3'])
    onWorkspaceFrame('workspace.updated', { workspace: summary('x', { name }) });
  onWorkspaceFrame('workspace.updated', { workspace: summary('y', { name: 'Never opened' }) });
  expect(labels()).toEqual(['3']);
  await network.clock.advance(1000);
  expect(load.mock.calls).toEqual([['x']]);

  for (const body of [undefined, {}, { workspace: {} }]) onWorkspaceFrame('workspace.updated', body);
  onWorkspaceFrame('workspace.deleted', { workspaceId: 'x' });
  expect([labels(), getWorkspaces().details.has('x')]).toEqual([[null], false]);
});

test('what the server has done without its answer arriving counts as done', async () => {
  const { todos } = await loadWorkspace('x');
  vi.spyOn(ostrel.time, 'createTodo').mockRejectedValue(lost);
  vi.spyOn(ostrel, 'workspace').mockResolvedValue(detail('x', { todos: [...todos, todo('c')] }));
  await addWorkspaceTodo('x', 'c');
  await expect(addWorkspaceTodo('x', 'd')).rejects.toBe(lost);

  const move = held<never>();
  vi.spyOn(ostrel, 'setSessionWorkspace').mockReturnValue(move.answer);
  const moved = setSessionWorkspace('chat', 'y');
  onWorkspaceFrame('session.workspace', { sessionId: 'chat', workspace: { id: 'y', name: 'y' } });
  move.refuse(lost);
  expect(await moved).toMatchObject({ id: 'y' });

  const brief = { summary: 'Mine', done: [], facts: [] };
  const conflict = new OstrelApiError(409, 'version_conflict', 'Changed.');
  vi.spyOn(ostrel, 'setWorkspaceBrief').mockRejectedValue(conflict);
  vi.spyOn(ostrel, 'workspace').mockResolvedValue(detail('x', { brief, briefVersion: 2 }));
  expect(await saveBrief('x', { ...brief }, 1)).toMatchObject({ briefVersion: 2 });

  vi.spyOn(ostrel, 'deleteWorkspace').mockRejectedValue(new OstrelApiError(404, 'not_found', 'Gone.'));
  await deleteWorkspace('x');
  expect(shown()).toEqual(['y']);
});

test('no answer brings back what has ended since it was asked for', async () => {
  const [load, suggestions] = [held<WorkspaceDetail>(), held<WorkspaceSuggestion[]>()];
  const gone = new OstrelApiError(404, 'not_found', 'Gone.');
  vi.spyOn(ostrel, 'workspace').mockReturnValueOnce(load.answer).mockRejectedValue(gone);
  const loaded = loadWorkspace('x');
  onWorkspaceFrame('workspace.deleted', { workspaceId: 'x' });
  load.give(detail('x'));
  await expect(loaded).rejects.toBe(gone);
  expect(shown()).toEqual(['y']);

  const suggestion = { sessionId: 'chat', newName: 'Trip' };
  vi.spyOn(ostrel, 'workspaceSuggestions').mockReturnValue(suggestions.answer);
  vi.spyOn(ostrel, 'dismissWorkspaceSuggestion').mockResolvedValue(undefined);
  onWorkspaceFrame('workspace.suggestion', { suggestion });
  const asked = loadSuggestion('chat');
  dismissSuggestion('chat');
  suggestions.give([suggestion]);
  await asked;
  expect(getWorkspaces().suggestions.size).toBe(0);
});

test('a workspace that the server has no more is gone with its labels', async () => {
  onWorkspaceFrame('session.workspace', { sessionId: 'chat', workspace: { id: 'x', name: 'x' } });
  vi.spyOn(ostrel, 'workspace').mockRejectedValue(new OstrelApiError(404, 'not_found', 'Gone.'));
  await expect(loadWorkspace('x')).rejects.toThrow();
  expect([shown(), labels()]).toEqual([['y'], [null]]);
});

test('whatever is under way at a sign-out reaches nobody', async () => {
  await loadWorkspace('x');
  const answers = held<never>();
  for (const call of ['updateWorkspace', 'setSessionWorkspace', 'workspace', 'workspaces'] as const) {
    vi.spyOn(ostrel, call).mockReturnValue(answers.answer);
  }
  const work = [
    updateWorkspace('x', { name: 'Secret' }),
    setSessionWorkspace('chat', 'x'),
    loadWorkspace('x'),
    loadWorkspaces(),
  ];
  endAccount();
  resetWorkspaces();
  setState({ sessions: [] });
  beginAccount();
  answers.give(detail('x', { name: 'Secret' }) as never);
  await Promise.allSettled(work);
  expect(JSON.stringify([getWorkspaces(), [...getWorkspaces().details], getState()])).not.toContain('Secret');
  expect(getWorkspaces()).toMatchObject({ list: null, autoAdded: null });
});
