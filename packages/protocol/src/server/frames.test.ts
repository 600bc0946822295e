/*
 * Checks how the socket's schemas treat bad input: presence falls back to a harmless value, while
 * unknown channels and short tokens are rejected.
 */
import { expect, it } from 'vitest';
import { AuthTokenBody, ClientFrame, ForegroundBody } from './frames';

it('reads a presence that it can’t understand as being away', () => {
  expect(ForegroundBody.parse({ foreground: 'yes', viewing: '' })).toEqual({ foreground: false });
  // 201 characters are one too many, so only "viewing" falls back to undefined, which toEqual
  // treats like a missing key; null is valid and stays.
  expect(ForegroundBody.parse({ foreground: true, viewing: 'x'.repeat(201) })).toEqual({ foreground: true });
  expect(ForegroundBody.parse({ foreground: true, viewing: null })).toEqual({
    foreground: true,
    viewing: null,
  });
  expect(ForegroundBody.parse({})).toEqual({ foreground: false });
});

it('takes frames with and without a body, on known channels only', () => {
  expect(ClientFrame.safeParse({ ch: 'ping', kind: 'ping' }).success).toBe(true);
  expect(ClientFrame.parse({ ch: 'hands', kind: 'rpc', body: [1] }).body).toEqual([1]);
  expect(ClientFrame.safeParse({ ch: 'news', kind: 'x' }).success).toBe(false);
  // One character below the minimum of 10.
  expect(AuthTokenBody.safeParse({ token: 'x'.repeat(9) }).success).toBe(false);
});
