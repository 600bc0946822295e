import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { Todo } from '@ruvo/protocol/time/todos';
import { expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { clearTrustData } from '#/state/storage/trust-stores';
import { liveOn, texts } from '#/state/testing/phone';
import { settleCutOff } from './cut-off-edits';
import { dispatch } from './time-store';
import { endSending, refusedEdits } from './unsaved-edits';

vi.mock('#/design/overlays/toast', () => ({ toast: () => {} }));

test('what was being sent when the app ended is added or given back, unless the server has it', async () => {
  const network = new UnluckyNetwork(1, false, () => new Response());
  liveOn(network);
  beginAccount();
  // Key, id and title share one word unless `more` says otherwise, so the expectations below can
  // tell the edits apart by id.
  const edit = (title: string, more = {}) => ({
    key: title,
    kind: 'todo',
    id: title,
    isNew: true,
    typed: { title },
    why: null,
    sender: 'ended',
    ...more,
  });
  const stored = [
    // Written before the server had given the bread its id.
    edit('Butter', { isNew: false, id: 'Bread' }),
    edit('Bread'),
    edit('Milk'),
    edit('Tea', { isNew: false }),
    edit('Jam', { isNew: false }),
    edit('Eggs', { why: 'No.' }),
    edit('Salt'),
    edit('No salt', { isNew: false, id: 'Salt', typed: { removed: 'this' }, isDeed: true }),
  ];
  texts.set('ostrel.drafts.time.v1', JSON.stringify(stored));
  // A failed lookup gives null in `settle`, which leaves the edit as it was. So after this run
  // only Eggs counts as refused, as it already had a reason.
  const todos = vi.spyOn(ostrel.time, 'todos').mockRejectedValue(new TypeError('Network request failed'));

  void settleCutOff();
  await network.clock.advance(10_000);
  expect(refusedEdits().map(({ id }) => id)).toEqual(['Eggs']);
  // Bread has the id "a" here, so Butter is renamed from "Bread" to "a" before it is looked up.
  // Jam has the title that was written, but Tea is still Coffee.
  todos.mockResolvedValue([
    { id: 'a', title: 'Bread' },
    { id: 'Tea', title: 'Coffee' },
    { id: 'Jam', title: 'Jam' },
  ] as Todo[]);
  const create = vi.spyOn(ostrel.time, 'createTodo').mockResolvedValue({ id: 'm', title: 'Milk' } as Todo);
  void settleCutOff();
  await network.clock.advance(10_000);
  // Bread was found, and Salt has a removal waiting under its id, so neither is created.
  expect(create.mock.calls).toEqual([[{ title: 'Milk' }]]);
  expect(refusedEdits().map(({ id, why }) => `${id}: ${why}`)).toEqual([
    'Eggs: No.',
    "a: This wasn't saved yet.",
    "Tea: This wasn't saved yet.",
  ]);
  expect(texts.get('ostrel.drafts.time.v1')).not.toMatch(/Bread|Milk|Jam|Salt/);
});

test('a todo that was done when the app ended is done again', async () => {
  const network = new UnluckyNetwork(1, false, () => new Response());
  liveOn(network);
  void clearTrustData();
  await network.clock.advance(1000);
  const bread = { id: 'bread', title: 'Bread', doneAt: null } as Todo;
  dispatch({ t: 'todo.upsert', row: bread });
  const kept = {
    key: 'a',
    kind: 'todo',
    id: 'bread',
    isNew: false,
    why: null,
    sender: 'ended',
    isDeed: true,
  };
  texts.set('ostrel.drafts.time.v1', JSON.stringify([{ ...kept, typed: { done: true } }]));
  // It never settles, so the change is neither accepted nor refused and its stored copy has to
  // stay.
  const update = vi.spyOn(ostrel.time, 'updateTodo').mockReturnValue(new Promise(() => {}));
  void settleCutOff();
  await network.clock.advance(5000);
  expect(update).toHaveBeenCalledExactlyOnceWith('bread', { done: true });
  // Should the app end once more, it is still there, and this instance sends it.
  expect(JSON.parse(texts.get('ostrel.drafts.time.v1') ?? '')).toMatchObject([{ id: 'bread', isDeed: true }]);
  void settleCutOff();
  await network.clock.advance(5000);
  expect(update).toHaveBeenCalledTimes(1);

  // The sign-in is lost, and its user comes back.
  endAccount();
  endSending();
  beginAccount();
  void settleCutOff();
  await network.clock.advance(5000);
  expect(update).toHaveBeenCalledTimes(2);
});
