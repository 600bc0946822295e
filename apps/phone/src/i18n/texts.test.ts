// Every translation beside its English: none is missing, what must stay has stayed, and every count has its form.
import { readdirSync, readFileSync } from 'node:fs';
import { describeTool } from '@ruvo/client/transcript/tool-descriptions';
import { expect, test } from 'vitest';
import { english } from './english';
import { featureTexts, loadFeatureTexts } from './feature-texts';
import { LANGUAGES, LOCALES } from './languages';
import { RTL_LOCALES } from './locale';
import { pluralCategory } from './plurals';

/**
 * Enough for the rules that go by the last two digits. The "many" that some languages use for
 * whole millions is not reached, so no translation has to have it.
 */
const COUNTS = Array.from({ length: 201 }, (_, n) => n);
const CATEGORIES = ['zero', 'one', 'two', 'few', 'many', 'other'];

/**
 * What a translation must carry over as it is. Sorting allows for another word order, while a
 * placeholder that is lost or doubled still shows.
 */
const kept = (text: string) => (text.match(/\{\w+\}|Ruvo|…|·/g) ?? []).sort().join(' ');

/** A form for one number alone may say it in words. */
const saysNumber = (locale: string, category: string) =>
  COUNTS.filter((n) => pluralCategory(locale, n) === category).length === 1;

function pluralSlip(locale: string, english: string, text: string): string | undefined {
  // Only the first colon parts the name from the form, so a form may hold colons of its own.
  const forms = text.split('|').map((part) => part.split(/:(.*)/s));
  const names = forms.map(([name = '']) => name);
  // The right side lists the known names in their set order, so an unknown or repeated name fails
  // here just like a misplaced one.
  if (names.join() !== CATEGORIES.filter((name) => names.includes(name)).join()) return 'forms out of order';

  // Zero is skipped, so a "zero" form is allowed but not demanded. "other" is needed even where no
  // whole count takes it, as in Russian, because fractions do.
  const needed = ['other', ...COUNTS.slice(1).map((n) => pluralCategory(locale, n))];
  const missing = needed.find((name) => !names.includes(name));
  if (missing) return `no form "${missing}"`;

  // The English "other" form is the measure for each translated form.
  const expected = kept(english.split('|other:')[1] ?? '');
  const wrong = forms.find(([name = '', form = '']) => {
    // A form for a single count may leave out "{n}", which is then added before the comparison.
    // Arabic "two" may do so, but French "one" may not, as it covers both 0 and 1.
    const wordy = expected.includes('{n}') && saysNumber(locale, name) && !form.includes('{n}');
    return !form.trim() || kept(wordy ? `${form}{n}` : form) !== expected;
  });
  return wrong && `form "${wrong[0]}" lost or gained something`;
}

function slip(locale: string, english: string, text: string): string | undefined {
  if (!text || text !== text.trim()) return 'empty or padded';
  // Texts with counts are judged form by form, since comparing them whole would count the same
  // placeholder once for each form.
  if (english.startsWith('one:')) return pluralSlip(locale, english, text);
  if (kept(text) !== kept(english)) return 'lost or gained something';
  // Without its marks, an address inside a sentence that runs from the right falls apart.
  const needsMarks = RTL_LOCALES.includes(locale) && / .*example\.com/.test(english);
  // U+2068 and U+2069 open and close a Unicode isolate, which keeps the address in its own
  // direction.
  return needsMarks && !/\u2068[\w.@:/]+\u2069/.test(text) ? 'address without marks' : undefined;
}

const slips = (locale: string, pairs: [english: string, text: string][]) =>
  pairs.flatMap(([english, text]) => {
    const found = slip(locale, english, text);
    return found ? [`${found}: ${english} → ${text}`] : [];
  });

test('a slip of the pen is found', () => {
  const steps = 'one:{n} step|other:{n} steps';
  expect(
    slips('ar', [
      [steps, 'zero:لا خطوات|one:خطوة واحدة|two:خطوتان|few:{n} خطوات|many:{n} خطوة|other:{n} خطوة'],
      ['Next {when}', 'التالي {when}'],
    ]),
  ).toEqual([]);
  // Each entry has a fault that `slip` must tell: a renamed placeholder, three dots for "…", blank
  // text, a number missing from French "one", missing Russian forms, an empty form and an address
  // without marks.
  const wrong: [locale: string, english: string, text: string][] = [
    ['de', 'Next {when}', 'Weiter {wann}'],
    ['de', 'Saving…', 'Sichern...'],
    ['de', 'Save', ' '],
    ['fr', steps, 'one:une étape|other:{n} étapes'],
    ['ru', steps, 'one:{n} шаг|other:{n} шага'],
    ['de', steps, 'one:{n} Schritt|other:'],
    ['he', 'Like name@example.com.', 'כמו name@example.com.'],
  ];
  // Pairs are checked one by one, and what remains are the faults that went unnoticed.
  expect(wrong.filter(([locale, ...pair]) => slips(locale, [pair]).length === 0)).toEqual([]);
});

const ENGLISH: readonly string[] = Object.values(english).flat();

test('each English text stands once, and in nothing that ships', () => {
  // `indexOf` finds the first copy, so only later copies are left in the list.
  expect(ENGLISH.filter((text, i) => ENGLISH.indexOf(text) !== i)).toEqual([]);
  // This is the `src` folder with its closing slash, which the relative file names below need to
  // resolve inside it.
  const app = new URL('..', import.meta.url);
  const files = readdirSync(app, { recursive: true, encoding: 'utf8' }).filter((file) =>
    /(?<!\.test)\.tsx?$/.test(file),
  );
  // Imports are found by their text, so a file counts as a user when it names the module by either
  // of these endings.
  const users = files.filter((file) =>
    /i18n\/english'|'\.\/english'/.test(readFileSync(new URL(file, app), 'utf8')),
  );
  expect(users).toEqual([]);
});

test.each([...LANGUAGES])('%s has every English text, and keeps what must stay', async (locale, { ui }) => {
  const texts = (await ui()).texts();
  const known = new Set(ENGLISH);
  // Both directions are compared at once, so a reworded English text shows up as lacking and its
  // old wording as unknown.
  expect({
    lacks: ENGLISH.filter((text) => !Object.hasOwn(texts, text)),
    unknown: Object.keys(texts).filter((text) => !known.has(text)),
  }).toEqual({ lacks: [], unknown: [] });
  expect(slips(locale, Object.entries(texts))).toEqual([]);
  // Nobody can type another word than the one that is asked for.
  expect(texts['Type RESET to confirm']).toContain(texts.RESET);
});

const TOOLS = [
  ...[
    'navigate',
    'back',
    'click',
    'type',
    'press',
    'select',
    'scroll',
    'snapshot',
    'screenshot',
    'wait',
    'tabs',
  ].map((kind) => `browser_${kind}`),
  ...['terminal', 'read_file', 'write_file', 'web_search', 'memory', 'calendar_create'],
];
// The phrases come from another package and must stand among the English texts word for word.
test('the sheet has what tells of the assistant’s work', () => {
  const phrases = TOOLS.map((name) => describeTool(name)).flatMap(({ running, done }) => [running, done]);
  expect(phrases.filter((phrase) => !ENGLISH.includes(phrase))).toEqual([]);
});

test.each(LOCALES)('the features speak %s', async (locale) => {
  // `featureTexts` answers without waiting, so the language has to be loaded before.
  await loadFeatureTexts(locale);
  const translated: Record<string, Record<string, string>> = featureTexts(locale);
  // The English keys lead: a feature or key that the translation lacks becomes empty text, which
  // `slip` reports.
  const pairs = Object.entries(featureTexts('en')).flatMap(([feature, words]) =>
    Object.entries(words).map(([key, english]): [string, string] => [
      english,
      translated[feature]?.[key] ?? '',
    ]),
  );
  expect(slips(locale, pairs)).toEqual([]);
});
