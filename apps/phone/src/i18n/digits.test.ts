/*
 * Checks that numbers take Arabic digits while codes passed as text keep theirs.
 */
import { expect, test, vi } from 'vitest';
import { durationText } from './duration-text';
import { setLocale, tr, trf, trn } from './lookup';
import { numberLocale, numberText } from './number-text';

test('counts are written in the digits of the device, and codes as they are', async () => {
  // Stubbed before any text is formatted, because `digits.ts` keeps the first zero it finds.
  vi.stubGlobal('navigator', { language: 'ar-EG' });
  await setLocale('ar');
  expect(tr('3 days')).toBe('٣ أيام');
  expect(trf('{n} · {code}', { n: 20, code: 'A20' })).toContain('٢٠ · A20');
  expect(trn(3, 'one:{n} chat|other:{n} chats')).toContain('٣');
  expect(numberText(1234.5)).toBe('١٬٢٣٤٫٥');
  expect(new Date(0).toLocaleTimeString(numberLocale(), { timeZone: 'UTC' })).toContain('٠٠');
  // 185 seconds is "3m 05s"; the leading zero must survive.
  expect(durationText(185_000)).toMatch(/٣.*٠٥/);
});
