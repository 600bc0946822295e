import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { settle } from '@ruvo/client/testing/manual-clock';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { expect, test, vi } from 'vitest';
import { refusedEdits } from '#/features/time/unsaved-edits';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn } from '#/state/testing/phone';
import { getCalendar, setCalendar } from './calendar-state';
import { submitQuick } from './quick-add';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));
vi.mock('#/design/motion/useEachSecond', () => ({ useEachSecond: vi.fn() }));

test('a todo that is refused is back in the line in which it was written', async () => {
  liveOn(new UnluckyNetwork(1, false, () => new Response()));
  beginAccount();
  vi.spyOn(ostrel.time, 'parse').mockResolvedValue({ kind: 'todo', todo: { title: 'Milk' } });
  vi.spyOn(ostrel.time, 'createTodo').mockRejectedValue(new OstrelApiError(400, 'refused', 'No.'));
  setCalendar({ quickText: 'Buy milk' });
  const submitted = submitQuick();
  setCalendar({ quickText: 'Buy milk and bread' });
  await submitted;
  await settle();
  expect(getCalendar().quickText).toBe('Buy milk and bread');
  expect(refusedEdits()).toEqual([]);
});
