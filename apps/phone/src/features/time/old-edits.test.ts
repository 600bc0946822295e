/*
 * Puts edits into storage as they were once kept, takes them up, and checks that each is matched
 * with what the server has, sent, dropped or given back with a reason.
 */
import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { Todo } from '@ruvo/protocol/time/todos';
import { expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { givenBackChanges } from '#/state/records/kept-changes';
import { liveOn, texts } from '#/state/testing/phone';
import { takeUpOldEdits } from './old-edits';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

test('what an earlier version of the app had not saved is done or given back, unless the server has it', async () => {
  const network = new UnluckyNetwork(1, false, () => new Response('{}'));
  liveOn(network);
  beginAccount();
  const edit = (id: string, more = {}) => ({
    key: id,
    kind: 'todo',
    id,
    isNew: true,
    typed: { title: id },
    why: null,
    sender: 'ended',
    ...more,
  });
  // Bread is on the server under another id, so it counts as done. Milk isn't, and comes back.
  // Eggs keeps the reason it had. Salt was made and removed again, so neither is sent or given
  // back. Tea is a deed and is sent; Choir was typed, so it comes back unsent.
  const stored = [
    edit('Bread'),
    edit('Milk'),
    edit('Eggs', { why: 'No.' }),
    edit('Salt'),
    edit('No salt', { isNew: false, id: 'Salt', typed: { removed: 'this' }, isDeed: true }),
    edit('Tea', { isNew: false, typed: { done: true }, isDeed: true }),
    edit('Choir', { kind: 'event', isNew: false, typed: { notes: 'Scores' } }),
  ];
  // Has to be there before `takeUpOldEdits`, which ends early when it finds no edits.
  texts.set('ostrel.drafts.time.v1', JSON.stringify(stored));
  const row = (id: string, title: string) => ({ id, title, sortKey: 'i' }) as Todo;
  vi.spyOn(ostrel.time, 'todos').mockResolvedValue([row('a', 'Bread'), row('Tea', 'Tea')]);
  vi.spyOn(ostrel.time, 'events').mockResolvedValue({ events: [] });
  const update = vi.spyOn(ostrel.time, 'updateTodo').mockResolvedValue(undefined);
  void takeUpOldEdits();
  await network.clock.advance(90_000);
  expect(update.mock.calls).toEqual([['Tea', { done: true }]]);
  expect(givenBackChanges().map(({ id, name, why }) => `${name} ${id}: ${why}`)).toEqual([
    'create Eggs: No.',
    "update Choir: This wasn't saved yet.",
    "create Milk: This wasn't saved yet.",
  ]);
  // Emptied once the edits are adopted, so that another start doesn't take them up twice.
  expect(texts.get('ostrel.drafts.time.v1')).toBe('[]');
});
