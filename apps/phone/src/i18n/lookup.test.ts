import { afterEach, expect, test, vi } from 'vitest';
import { deviceLocale, normalizeLocale } from './locale';
import { isLeftEnglish, setLocale, tr, trf, trn } from './lookup';

const { candidates } = vi.hoisted(() => ({ candidates: [] as string[] }));
vi.mock('#/platform/locale', async (original) => ({
  ...(await original<typeof import('#/platform/locale')>()),
  localeCandidates: () => candidates,
}));

afterEach(() => setLocale('en'));

test.each([
  ['en_US', 'en'],
  ['EN', 'en'],
  ['fr_CA', 'fr'],
  ['es-419', 'es'],
  ['pt_PT', 'pt-BR'],
  ['zh_HK', 'zh-TW'],
  ['zh_TW_#Hant', 'zh-TW'],
  ['zh-Hant-CN', 'zh-TW'],
  ['zh_MO', 'zh-TW'],
  ['zh_HK_#Hans', 'zh-CN'],
  ['zh_MY_#Hant', 'zh-TW'],
  ['zh-Hans-HK', 'zh-CN'],
  ['zh_SG', 'zh-CN'],
  ['iw_IL', undefined],
  ['nb_NO', undefined],
])('the tag %s means %s', (tag, code) => expect(normalizeLocale(tag)).toBe(code));

test('the first tag that we speak decides', () => {
  candidates.push('iw_IL', 'he-IL');
  expect(deviceLocale()).toBe('he');
  candidates.length = 0;
  expect(deviceLocale()).toBe('en');
});

test('placeholders take values as they are', () => {
  expect(trf('{h} h {m} min', { h: 1, m: 5 })).toBe('1 h 5 min');
  expect(trf('Next {when}, {constructor}', {})).toBe('Next {when}, {constructor}');
  expect(trf('{{name}} pays {amount}', { name: '{x}', amount: "$& $1 $'" })).toBe("{{x}} pays $& $1 $'");
});

test('English counts', () => {
  const chats = (n: number) => trn(n, 'one:{n} chat|other:{n} chats');
  expect([0, 1, 2].map(chats)).toEqual(['0 chats', '1 chat', '2 chats']);
  expect(trn(3, 'one:{day}, {n} event|other:{day}, {n} events', { day: 'Monday', n: 9 })).toBe(
    'Monday, 3 events',
  );
  expect(trn(2, 'no forms, {n}')).toBe('no forms, 2');
});

test('Arabic has six plural forms, and falls back to English for what it lacks', async () => {
  await setLocale('ar');
  const steps = [0, 1, 2, 5, 11, 100].map((n) => trn(n, 'one:{n} event|other:{n} events'));
  expect(new Set(steps.map((text) => text.replace(/\d+/, ''))).size).toBe(6);
  expect(tr(' Cancel ')).toBe(tr('Cancel'));
  expect(tr('Cancel')).not.toBe('Cancel');
  expect(tr('constructor')).toBe('constructor');
  expect(trn(2, 'one:{n} zorp|other:{n} zorps')).toBe('2 zorps');
});

test('a text with two meanings has a translation for each, and hides what tells them apart', async () => {
  expect(tr('Open¦now')).toBe('Open');
  await setLocale('de');
  expect([tr('Open'), tr('Open¦now')]).toEqual(['Öffnen', 'Geöffnet']);
});

test('a text from the right that begins with a name still runs from the right', async () => {
  await setLocale('he');
  for (const text of ['Ruvo is running', 'Ruvo is set to act without asking in some cases.']) {
    expect(tr(text)).toMatch(/^\u200FRuvo .*[א-ת]/);
  }
  expect(tr('Ruvo')).toBe('Ruvo');
  expect(tr('Cancel')).toMatch(/^[א-ת]/);
});

test('an interface text without a translation is known to be English', async () => {
  expect(isLeftEnglish('Turn the zorp')).toBe(false);
  await setLocale('de');
  const others = ['Cancel', tr('Cancel'), '5 Minuten', 'Größe', '9:30 – 16:00', ''];
  expect(['Turn the zorp', 'It isn’t “here” yet…', ...others].filter(isLeftEnglish)).toEqual([
    'Turn the zorp',
    'It isn’t “here” yet…',
  ]);
});
