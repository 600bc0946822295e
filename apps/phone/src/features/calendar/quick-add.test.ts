import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { draftText, writeDraft } from '#/state/outbox/drafts';
import { givenBackChanges } from '#/state/records/kept-changes';
import { liveOn } from '#/state/testing/phone';
import { QUICK_LINE, submitQuick } from './quick-add';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));
vi.mock('#/design/motion/useEachSecond', () => ({ useEachSecond: vi.fn() }));

test('of a todo that is refused, the line comes back as it was written; what was typed since stays', async () => {
  const network = new UnluckyNetwork(1, false, () => new Response());
  liveOn(network);
  beginAccount();
  vi.spyOn(ostrel.time, 'parse').mockResolvedValue({ kind: 'todo', todo: { title: 'Milk' } });
  vi.spyOn(ostrel.time, 'createTodo').mockRejectedValue(new OstrelApiError(400, 'refused', 'No.'));
  writeDraft(QUICK_LINE, 'Buy milk');
  const submitted = submitQuick();
  writeDraft(QUICK_LINE, 'Buy milk and bread');
  await submitted;
  await network.clock.advance(1000);
  expect(draftText(QUICK_LINE)).toBe('and bread');
  expect(givenBackChanges()).toMatchObject([{ of: 'todos', wish: { title: 'Milk', line: 'Buy milk' } }]);
});
