import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { Todo } from '@ruvo/protocol/time/todos';
import { expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn, texts } from '#/state/testing/phone';
import { settleCutOff } from './cut-off-edits';
import { refusedEdits } from './unsaved-edits';

vi.mock('#/design/overlays/toast', () => ({ toast: () => {} }));

test('what was being sent when the app ended is given back, unless the server has it', async () => {
  const network = new UnluckyNetwork(1, false, () => new Response());
  liveOn(network);
  beginAccount();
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
  ];
  texts.set('ostrel.drafts.time.v1', JSON.stringify(stored));
  const todos = vi.spyOn(ostrel.time, 'todos').mockRejectedValue(new TypeError('Network request failed'));

  void settleCutOff();
  await network.clock.advance(10_000);
  expect(refusedEdits().map(({ id }) => id)).toEqual(['Eggs']);
  todos.mockResolvedValue([
    { id: 'a', title: 'Bread' },
    { id: 'Tea', title: 'Coffee' },
    { id: 'Jam', title: 'Jam' },
  ] as Todo[]);
  void settleCutOff();
  await network.clock.advance(10_000);
  expect(refusedEdits().map(({ id, why }) => `${id}: ${why}`)).toEqual([
    'Eggs: No.',
    "Milk: This wasn't saved yet.",
    "a: This wasn't saved yet.",
    "Tea: This wasn't saved yet.",
  ]);
  expect(texts.get('ostrel.drafts.time.v1')).not.toMatch(/Bread|Jam/);
});
