/*
 * Checks which links `openDoc` passes on to the browser and which it drops without a call.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { openWebPage } from '#/platform/web-page';
import { openDoc } from './open-doc';

// Rejects each time, so a failure that `openDoc` didn't catch would surface as an unhandled
// rejection.
vi.mock('#/platform/web-page', () => ({
  openWebPage: vi.fn(() => Promise.reject(new Error('No browser.'))),
}));

beforeEach(() => {
  vi.mocked(openWebPage).mockClear();
});

test.each(['http://wiki.example/1', 'https://wiki.example/1'])(
  '%s opens, and a failure stays quiet',
  (link) => {
    openDoc(link);
    expect(openWebPage).toHaveBeenCalledExactlyOnceWith(link);
  },
);

// The pattern is anchored and minds case, so a leading space or `HTTPS` in capitals is enough to
// be dropped.
test.each([
  undefined,
  null,
  '',
  'mailto:ana@example.com',
  'HTTPS://wiki.example',
  'javascript:alert(1)',
  ' https://a.b',
])('%s opens nothing', (link) => {
  openDoc(link);
  expect(openWebPage).not.toHaveBeenCalled();
});
