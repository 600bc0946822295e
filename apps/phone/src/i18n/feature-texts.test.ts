import { beforeAll, expect, test, vi } from 'vitest';
import { accessLabel, accessPhrase, at } from './access-texts';
import { lt as chartText, deviceLocale, resolveLocale } from './chart-texts';
import { dt } from './dictation-texts';
import { loadFeatureTexts } from './feature-texts';
import { LOCALES } from './languages';
import { liveLocale, lt, pickLocale, setLiveLocale } from './live-texts';
import { noticeLocale, nt } from './notice-texts';
import { paymentLocale, pt } from './payment-texts';

const datesIn = (language: string) => vi.stubGlobal('navigator', { language });

beforeAll(async () => {
  datesIn('de-AT');
  await Promise.all(LOCALES.map(loadFeatureTexts));
});

test.each([
  [undefined, 'en', 'en', undefined],
  ['de_AT', 'de', 'de', 'de'],
  ['es-419', 'es', 'es', 'es'],
  ['pt-PT', 'pt-BR', 'pt-BR', 'pt-BR'],
  ['zh_Hant_TW', 'zh-TW', 'zh-TW', 'zh-TW'],
  ['zh-MO', 'zh-TW', 'zh-TW', 'zh-TW'],
  ['zh-Hans-HK', 'zh-CN', 'zh-CN', 'zh-CN'],
  ['zh-SG', 'zh-CN', 'zh-CN', 'zh-CN'],
  ['ZH-tw', 'zh-TW', 'zh-TW', undefined],
  ['iw-IL', 'en', 'he', 'he'],
  ['in-ID', 'en', 'id', 'id'],
  ['ind', 'en', 'en', undefined],
  ['nb-NO', 'en', 'en', undefined],
])('the tag %s means %s to payments, %s to cards and charts, %s to notices', (tag, payment, live, notice) => {
  expect(paymentLocale(tag)).toBe(payment);
  expect(pickLocale(tag)).toBe(live);
  expect(resolveLocale(tag)).toBe(live);
  expect(noticeLocale(tag)).toBe(notice);
});

test('features speak the language of the dates, payments English', () => {
  expect([liveLocale(), deviceLocale()]).toEqual(['de', 'de']);
  expect(nt('continue')).toBe(nt('continue', 'de'));
  expect(nt('continue')).not.toBe('Continue');
  expect(pt('changeLimits')).toBe('Change limits');
  expect(pt('changeLimits', {}, 'de')).not.toBe('Change limits');
});

test('the first screen finds the words of the dates’ language, whatever the app speaks', async () => {
  vi.resetModules();
  vi.doMock('#/platform/locale', async (original) => ({
    ...(await original<typeof import('#/platform/locale')>()),
    localeCandidates: () => ['en-US', 'ja-JP'],
  }));
  const { currentLocale, speakDeviceLanguage } = await import('./lookup');
  await speakDeviceLanguage();
  const fresh = await import('./live-texts');
  expect(currentLocale()).toBe('en');
  expect(fresh.lt('done')).toBe(lt('done', {}, 'ja'));
  expect(fresh.lt('done', {}, 'ko')).toBe('Done');
});

test('the language of live cards holds until it is set anew', async () => {
  datesIn('fr-FR');
  expect(liveLocale()).toBe('de');
  await setLiveLocale('ja');
  expect(lt('done')).toBe(lt('done', {}, 'ja'));
  await setLiveLocale('');
  expect(liveLocale()).toBe('fr');
});

test('values go where the language wants them; a language that we lack reads English', () => {
  expect(lt('resolvedOf', { done: 2 }, 'xx')).toBe('2 of {total} resolved');
  expect(chartText('chartSeries', { n: 2 }, 'constructor')).toBe('Series 2');
  expect(pt('raisePrompt', { per: '$50', amount: '$40' })).toBe(
    'Raise limit to $50 and pay $40 to {merchant}',
  );
});

test('an access scope completes a sentence, known or not', () => {
  expect(at('titleAccess', { access: accessPhrase('gmail_read', 'en') }, 'en')).toBe(
    'Allow Ruvo to read your email',
  );
  expect(accessLabel('gmail_read', 'en')).toBe('Read your email');
  expect(accessLabel('zoom_join')).toBe('Zoom join');
  expect(accessPhrase('constructor')).toBe('constructor');
});

test('whatever keeps the voice away, the way out reads the same', () => {
  const differing = LOCALES.filter(
    (locale) => dt('unavailable', {}, locale) !== dt('orbTypeInstead', {}, locale),
  );
  expect(differing).toEqual([]);
});
