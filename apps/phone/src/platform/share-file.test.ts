/*
 * Runs shareLocalFile in a faked touch browser whose share sheet succeeds, is closed or refuses,
 * and counts clicks on the download link: only the refusal may end in a saved file.
 */
import { expect, test, vi } from 'vitest';
import { shareLocalFile } from './share-file';

test.each([
  ['shared', undefined, 0],
  ['left unshared', 'AbortError', 0],
  ['refused by the browser, which said that it would take it', 'NotAllowedError', 1],
])('a file that is %s', async (_, failure, saved) => {
  const click = vi.fn();
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  vi.stubGlobal('document', { createElement: () => ({ click }) });
  vi.stubGlobal('navigator', {
    userActivation: { isActive: true },
    canShare: () => true,
    share: async () => {
      if (failure) throw new DOMException('', failure);
    },
  });
  // A data address lets fetch answer without a network.
  await shareLocalFile('data:,plan', 'plan.docx', '');
  expect(click).toHaveBeenCalledTimes(saved);
});
