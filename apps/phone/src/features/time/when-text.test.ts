/*
 * Checks how the time of an automation is worded: in English by the service's own text, in German
 * by a translation where there is one, and with the zone if that matters.
 */
import type { Automation } from '@ruvo/protocol/time/automations';
import { afterEach, expect, test } from 'vitest';
import { setLocale } from '#/i18n/lookup';
import { whenText } from './when-text';

// The language is shared by all tests, and the next ones expect English.
afterEach(() => setLocale('en'));

test.each([
  [{ type: 'cron', cron: '30 8 * * 1-5' }, 'Werktags · 8:30 AM'],
  [{ type: 'every', minutes: 120 }, 'Intervall · 2 Std.'],
  [{ type: 'location', on: 'leave', place: { name: 'Büro' } }, 'Wenn ich gehe · Büro'],
  [{ type: 'webhook' }, 'as the service says'],
])('%j is told in the language of its reader', async (trigger, text) => {
  const automation = { trigger, triggerText: 'as the service says' } as Automation;
  expect(whenText(automation)).toBe('as the service says');
  await setLocale('de');
  expect(whenText(automation)).toBe(text);
});

test.each([
  ['0 8 * * *', 'Asia/Kathmandu', 'Every day at 8 am · Asia/Kathmandu'],
  ['0 8 * * *', Intl.DateTimeFormat().resolvedOptions().timeZone, 'Every day at 8 am'],
  ['0 * * * *', 'Asia/Kathmandu', 'Every hour'],
])('%s in %s reads: %s', (cron, tz, text) => {
  // The service's text is given without the zone, so a zone in the result was added by whenText.
  const [triggerText = ''] = text.split(' · ');
  expect(whenText({ trigger: { type: 'cron', cron, tz }, triggerText } as Automation)).toBe(text);
});
