/*
 * Plays out what the workspace state does when answers are late, lost, refused or overtaken by
 * events. Calls on ostrel are spied on and answered by each test, and time moves only when the
 * network's clock is advanced. Before each test the account, the rows, the moves and the
 * suggestions start afresh, with the workspaces x and y listed and one chat without a label. The
 * tests then act through the same functions and event handlers as the app, and compare the rows in
 * workspaces with the labels on the sessions.
 */
import '#/state/testing/mock-phone';
import type { Workspace, WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { reply } from '@ruvo/client/testing/scripted-fetch';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn } from '#/state/testing/phone';
import { forgetMoves, setSessionWorkspace } from './chat-moves';
import { createWorkspace } from './new-in-workspaces';
import { isWhole } from './read-workspace';
import { dismissSuggestion, getSuggestions, loadSuggestion, resetSuggestions } from './suggestions';
import { onAssigned, onDeleted, onSuggested, onUpdated } from './workspace-events';
import { sortWorkspaces } from './workspace-lists';
import { deleteWorkspace, isDeletedHere, saveBrief, updateWorkspace, workspaces } from './workspaces';

// Vitest lifts this above the imports, so the modules under test get the silent toast from the
// start.
vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

const network = new UnluckyNetwork(1, false, () => reply({}));
liveOn(network);
const { clock } = network;

/**
 * The name defaults to the id, so lists and labels can be compared with plain ids.
 */
const summary = (id: string, changes: Partial<Workspace> = {}) =>
  ({ id, name: id, lastActiveAt: 1, ...changes }) as Workspace;
/**
 * The brief has no done or facts on purpose: reading it has to fill them in.
 */
const detail = (id: string, changes: Partial<WorkspaceDetail> = {}) =>
  ({ ...summary(id), brief: { summary: 'Old' }, briefVersion: 1, ...changes }) as WorkspaceDetail;

/**
 * What fetch rejects with when no answer comes. Unlike an OstrelApiError it leaves open whether
 * the server did the work.
 */
const lost = new TypeError('Failed to fetch');
/**
 * Names in the order of the list, with a mark on pinned ones: a pinned x reads "x!".
 */
const shown = () =>
  sortWorkspaces([...workspaces.get().rows.values()]).map(({ name, pinned }) => (pinned ? `${name}!` : name));
const labels = () => getState().sessions.map(({ workspace }) => workspace?.name ?? null);
const row = (id: string) => workspaces.find(id)!;

/** Storage and servers take their time. */
async function soon<T>(work: Promise<T>): Promise<T> {
  // The work may fail while the clock is still advancing, before anybody awaits it. This keeps
  // that from counting as an unhandled rejection; the caller still gets the failure from the
  // returned promise.
  work.catch(() => {});
  await clock.advance(3000);
  return work;
}

/** An answer that comes when the test says so. */
function held<T>() {
  // The placeholders satisfy the type checker, which can't tell that a promise runs its executor
  // at once. By the return below, both have been replaced.
  let settle = { give: (_: T) => {}, refuse: (_: unknown) => {} };
  const answer = new Promise<T>((give, refuse) => {
    settle = { give, refuse };
  });
  return { answer, ...settle };
}

beforeEach(async () => {
  vi.restoreAllMocks();
  endAccount();
  workspaces.reset();
  forgetMoves();
  resetSuggestions();
  beginAccount();
  setState({ sessions: [{ id: 'chat', title: 'Chat' }] });
  // These have to stand before the reload, which fills the rows from them.
  vi.spyOn(ostrel, 'workspaces').mockResolvedValue([summary('x'), summary('y')]);
  vi.spyOn(ostrel, 'workspace').mockImplementation(async (id) => detail(id));
  await workspaces.reload();
});

test('what the list doesn’t tell stays, and what it leaves out is asked for', async () => {
  await workspaces.reloadOne('x');
  // The null must not spoil the rest of the list. As y is missing from it, y is asked for by
  // itself, and that answer says it was archived.
  vi.spyOn(ostrel, 'workspaces').mockResolvedValue([null as never, summary('x', { pinned: true })]);
  vi.spyOn(ostrel, 'workspace').mockResolvedValue(detail('y', { archived: true }));
  await workspaces.reload();
  await clock.advance(100);
  // A listed row carries no brief, so the one loaded earlier is kept while pinned is taken over.
  expect(row('x')).toMatchObject({ pinned: true, brief: { summary: 'Old', done: [] } });
  expect(row('y').archived).toBe(true);

  // A 404 for a single workspace means that it is gone, so its row goes too.
  vi.spyOn(ostrel, 'workspace').mockRejectedValue(new OstrelApiError(404, 'not_found', 'Gone.'));
  await workspaces.reloadOne('x');
  expect(shown()).toEqual(['y']);
});

test('labels follow their workspaces, and come back with one that couldn’t be deleted', async () => {
  const label = { id: 'x', name: 'x', addedBy: 'user' };
  onAssigned({ sessionId: 'chat', workspace: label });
  onUpdated({ workspace: summary('x', { name: 'New' }) });
  expect(labels()).toEqual(['New']);
  const refusal = new OstrelApiError(403, 'forbidden', 'No.');
  vi.spyOn(ostrel, 'deleteWorkspace').mockRejectedValue(refusal);
  // A failed deletion refreshes the sessions, and that is where the label comes back from: it
  // reads "x" as told here, not "New".
  vi.spyOn(ostrel, 'sessions').mockResolvedValue([{ id: 'chat', title: 'Chat', workspace: label }]);
  // Not awaited yet, because the label has to go before the server answers.
  const deleted = deleteWorkspace(row('x'));
  // Whoever deletes it needn't be told that it is gone.
  expect([labels(), isDeletedHere('x')]).toEqual([[null], true]);
  await expect(soon(deleted)).rejects.toBe(refusal);
  expect([labels(), isDeletedHere('x')]).toEqual([['x'], false]);
  onDeleted({ workspaceId: 'x' });
  expect([shown(), labels()]).toEqual([['y'], [null]]);
});

test('a brief is saved over the version that its writer has seen, and only once', async () => {
  await workspaces.reloadOne('x');
  const brief = { summary: 'Mine', done: [], facts: [] };
  const save = vi.spyOn(ostrel, 'setWorkspaceBrief').mockRejectedValue(lost);
  // The save got no answer, but the workspace now has this brief at version 2, one above the
  // version 1 it was written over. That proves it arrived, so it isn't sent again.
  vi.spyOn(ostrel, 'workspace').mockResolvedValue(detail('x', { brief, briefVersion: 2 }));
  await soon(saveBrief(row('x'), { brief, version: 1 }));
  expect(save.mock.calls).toEqual([['x', brief, 1]]);

  const conflict: Error = new OstrelApiError(409, 'version_conflict', 'Changed.');
  // Version 1 is out of date by now. The conflict has to reach the caller, and the row must fall
  // back to the brief at version 2.
  save.mockRejectedValue(conflict);
  await expect(
    soon(saveBrief(row('x'), { brief: { ...brief, summary: 'Mine, too' }, version: 1 })),
  ).rejects.toBe(conflict);
  expect(row('x')).toMatchObject({ brief, briefVersion: 2 });
});

test('of several moves of a chat the last one counts, whatever becomes of the others', async () => {
  const [first, second] = [held<object>(), held<object>()];
  // Each move waits for its own answer, told apart by the workspace it goes to.
  const ask = vi
    .spyOn(ostrel, 'setSessionWorkspace')
    .mockImplementation((_, id) => (id === 'x' ? first : second).answer as never);
  const moves = [setSessionWorkspace('chat', 'x'), setSessionWorkspace('chat', 'y')];
  expect(labels()).toEqual(['y']);
  // News of the earlier move must not push aside the later one, which is still under way.
  onAssigned({ sessionId: 'chat', workspace: { id: 'x', name: 'x' } });
  expect(labels()).toEqual(['y']);
  // On its own way, the second might arrive first.
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(1));
  first.give({ workspace: { id: 'x', name: 'x' } });
  await moves[0];
  expect(labels()).toEqual(['y']);
  // With the second refused, the label falls back to x, which the server has confirmed, and not to
  // the empty one from before both moves.
  second.refuse(new OstrelApiError(403, 'forbidden', 'No.'));
  await expect(moves[1]).rejects.toThrow('No.');
  expect(labels()).toEqual(['x']);
});

test('what was made without an answer isn’t made twice', async () => {
  const create = vi.spyOn(ostrel, 'createWorkspace').mockRejectedValue(lost);
  // Both have the same name, but x was known before the attempt. Only the one that wasn't can be
  // the result of it, so the name alone doesn't decide.
  const there = [summary('x', { name: 'Trip' }), summary('new', { name: 'Trip' })];
  onUpdated({ workspace: there[0] });
  vi.spyOn(ostrel, 'workspaces').mockResolvedValue(there);
  expect(await createWorkspace({ name: 'Trip', sessionIds: ['chat'] })).toMatchObject({ id: 'new' });
  expect(create).toHaveBeenCalledTimes(1);
  // The chat gets its label even though the answer to the creation was lost.
  expect(labels()).toEqual(['Trip']);
});

test('events load what was opened once for a burst, and tell what the server did by itself', async () => {
  await workspaces.reloadOne('x');
  const assign = (id: string, addedBy: string) =>
    onAssigned({ sessionId: 'chat', workspace: { id, name: id, addedBy } });
  // What a person assigned needs no notice; what "ruvo" assigned does, together with the workspace
  // that the chat came from.
  assign('x', 'user');
  expect(getSuggestions().autoAdded).toBeNull();
  assign('y', 'ruvo');
  expect(getSuggestions().autoAdded).toMatchObject({ workspace: { id: 'y' }, from: 'x' });

  // Clearing forgets the load of x above but keeps the spy's answers.
  const load = vi.spyOn(ostrel, 'workspace').mockClear();
  // Three updates of x lead to one load. None follows for y, of which only the summary was ever
  // loaded.
  for (const id of ['x', 'x', 'x', 'y']) onUpdated({ workspace: summary(id, { name: 'New' }) });
  await clock.advance(1000);
  expect(load.mock.calls).toEqual([['x']]);
  // Events without a usable workspace change nothing, so there are still two rows.
  for (const body of [undefined, {}, { workspace: {} }]) onUpdated(body);
  expect(workspaces.get().rows.size).toBe(2);
  expect(isWhole(row('x'))).toBe(true);
});

test('what was answered isn’t asked again by a late answer', async () => {
  const suggestions = held<never>();
  const suggestion = { sessionId: 'chat', newName: 'Trip' };
  vi.spyOn(ostrel, 'workspaceSuggestions').mockReturnValue(suggestions.answer);
  vi.spyOn(ostrel, 'dismissWorkspaceSuggestion').mockResolvedValue(undefined);
  onSuggested({ suggestion });
  // Asked before the dismissal and answered after it: the answer still holds the suggestion, which
  // must not come back.
  const asked = loadSuggestion('chat');
  dismissSuggestion('chat');
  suggestions.give([suggestion] as never);
  await asked;
  expect(getSuggestions().suggestions.size).toBe(0);
});

test('a suggestion goes that another device has dismissed, and stays while nobody can tell', async () => {
  // Fails once only. A failed call says nothing about the suggestion, whereas the empty list
  // further down says that it is gone.
  const asked = vi.spyOn(ostrel, 'workspaceSuggestions').mockRejectedValueOnce(new TypeError('Offline'));
  onSuggested({ suggestion: { sessionId: 'chat', newName: 'Trip' } });
  await loadSuggestion('chat');
  expect(getSuggestions().suggestions.size).toBe(1);
  asked.mockResolvedValue([]);
  await loadSuggestion('chat');
  expect(getSuggestions().suggestions.size).toBe(0);
});

test('whatever is under way at a sign-out reaches nobody', async () => {
  const answers = held<never>();
  // All four calls share one answer, so a single release lets everything land after the next
  // account has begun.
  for (const call of ['updateWorkspace', 'setSessionWorkspace', 'workspace', 'workspaces'] as const) {
    vi.spyOn(ostrel, call).mockReturnValue(answers.answer);
  }
  const work = [
    updateWorkspace(row('x'), { name: 'Secret' }),
    setSessionWorkspace('chat', 'x'),
    workspaces.reloadOne('x'),
    workspaces.reload(),
  ];
  endAccount();
  workspaces.reset();
  setState({ sessions: [] });
  beginAccount();
  answers.give(detail('x', { name: 'Secret' }) as never);
  await Promise.allSettled(work);
  // The rows are spread because JSON.stringify turns a Map into {}, which would hide a leak.
  expect(JSON.stringify([[...workspaces.get().rows], getState()])).not.toContain('Secret');
});
