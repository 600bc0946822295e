/*
 * Tests the way out to a sign-in page and the way back, with the browser and the server calls
 * mocked. The exchanges that browser-sign-in remembers outlast a single test, so each test that
 * exchanges uses a code of its own.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { openSignInPage } from '#/platform/sign-in-browser';
import { ostrel } from '#/state/connection/ostrel';
import { completeSsoExchange, parseAuthReturn, signInWithGoogle } from './browser-sign-in';

vi.mock('#/design/overlays/dialog', () => ({}));
vi.mock('#/platform/sign-in-browser', () => ({
  RETURNS_TO_APP: true,
  openSignInPage: vi.fn(async () => null),
}));
vi.mock('#/state/connection/ostrel', () => ({
  platform: 'android',
  ostrel: { oauthExchange: vi.fn(), oauthStart: vi.fn() },
}));

const exchange = vi.mocked(ostrel.oauthExchange);
beforeEach(() => void exchange.mockReset());

test('a code is exchanged once, however often it arrives', async () => {
  exchange.mockResolvedValue({} as never);
  // The second call finds the first one's pending promise; the call after them finds it settled
  // but still kept, since only a failure removes it.
  await Promise.all([completeSsoExchange('a'), completeSsoExchange('a')]);
  await completeSsoExchange('a');
  expect(exchange).toHaveBeenCalledTimes(1);
});

test('a code that failed can be tried again', async () => {
  // The failed exchange is dropped from the map before its caller hears of it, so the retry sends
  // a second request.
  exchange.mockRejectedValueOnce(new Error('No')).mockResolvedValue({} as never);
  await expect(completeSsoExchange('b')).rejects.toThrow('No');
  await completeSsoExchange('b');
  expect(exchange).toHaveBeenCalledTimes(2);
});

test.each([
  ['https://accounts.example.com/start', true],
  ['javascript:steal()//https://accounts.example.com', false],
])('the server sends people to %s: %s', async (url, opens) => {
  vi.mocked(openSignInPage).mockClear();
  vi.mocked(ostrel.oauthStart).mockResolvedValue({ url });
  await signInWithGoogle();
  expect(openSignInPage).toHaveBeenCalledTimes(opens ? 1 : 0);
});

// "%2B" decodes to a plus and a bare plus to a space. The query ends at "#", so the error in the
// fragment is ignored. toEqual overlooks undefined keys, which lets {} stand for a link without a
// query.
test.each([
  ['morvane://auth/callback?exchange=a%2Bb&x=1#error=no', { exchange: 'a+b' }],
  ['https://ruvo.example.com/auth/callback?error=Not+today', { error: 'Not today' }],
  ['morvane://auth/callback', {}],
])('%s', (url, found) => {
  expect(parseAuthReturn(url)).toEqual(found);
});
