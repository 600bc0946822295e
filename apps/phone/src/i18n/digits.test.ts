import { expect, test, vi } from 'vitest';
import { durationText } from './duration-text';
import { setLocale, trf, trn } from './lookup';
import { numberText } from './number-text';

test('counts are written in the digits of the device, and codes as they are', async () => {
  vi.stubGlobal('navigator', { language: 'fa-IR' });
  await setLocale('fa');
  expect(trf('{n} · {code}', { n: 20, code: 'A20' })).toContain('۲۰ · A20');
  expect(trn(3, 'one:{n} chat|other:{n} chats')).toContain('۳');
  expect(numberText(1234.5)).toBe('۱٬۲۳۴٫۵');
  expect(durationText(185_000)).toMatch(/۳.*۰۵/);
});
