import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { doOrTell } from './do-or-tell';

const { notice } = vi.hoisted(() => ({ notice: vi.fn() }));
vi.mock('#/design/overlays/toast', () => ({ toast: () => {} }));
vi.mock('#/design/overlays/dialog', () => ({ notice }));

beforeEach(() => {
  notice.mockClear();
  beginAccount();
});

const refused = () => Promise.reject(new Error('There is no such file.'));

test('who asked for something is told why it failed', async () => {
  expect(await doOrTell('plan.pdf', refused)).toBe(false);
  expect(notice).toHaveBeenCalledWith('plan.pdf', 'There is no such file.');
});

test('nobody is told the names of another account’s files', async () => {
  const done = doOrTell('plan.pdf', refused);
  endAccount();
  beginAccount();
  expect(await done).toBe(false);
  expect(notice).not.toHaveBeenCalled();
});
