import { expect, test } from 'vitest';
import { withPoint } from './with-point';

test.each([
  ['3,5', 'de', '3.5'],
  ['3,5', 'en', '3,5'],
  ['1,000', 'en', '1,000'],
  ['3.5', 'fr', '3.5'],
  ['٣٫٥', 'ar', '3.5'],
  ['۱۲', 'fa', '12'],
])('%s typed in "%s" reads %s', (typed, locale, read) => expect(withPoint(typed, locale)).toBe(read));
