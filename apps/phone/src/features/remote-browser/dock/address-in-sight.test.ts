/*
 * Checks that the scheme and whatever precedes an @ in the host part go, and long hosts keep their
 * last 23 characters.
 */
import { expect, test } from 'vitest';
import { addressInSight } from './address-in-sight';

test.each([
  ['https://example.com/a?b=c@d', 'example.com/a?b=c@d'],
  ['https://accounts.bank.com.sign-in.evil.example/login', '…om.sign-in.evil.example/login'],
  ['http://bank.com@evil.example', 'evil.example'],
  ['about:blank', 'about:blank'],
])('%s is shown as %s', (url, shown) => expect(addressInSight(url)).toBe(shown));
