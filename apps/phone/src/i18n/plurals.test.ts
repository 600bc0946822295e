import { expect, test } from 'vitest';
import { pluralCategory } from './plurals';

const LOCALES = 'en fr es de it pt-BR nl sv pl tr ru uk ja ko zh-CN zh-TW hi id vi th ar fa he'.split(' ');

// Node has the world's plural rules; the phone doesn't, so ours must agree with them.
test.each(LOCALES)('%s counts as its speakers do', (locale) => {
  const expected = new Intl.PluralRules(locale);
  const counts = [0.1, 0.5, 1.5, 2.5, 10.5, 1_000_000, 1_000_001, 3_000_000, -1, -2];
  for (let n = 0; n <= 1200; n++) counts.push(n);
  const wrong = counts.filter((n) => pluralCategory(locale, n) !== expected.select(n));
  expect(wrong).toEqual([]);
});
