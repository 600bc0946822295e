// Translates the interface's texts. The English text in the source is the key, so a text without a translation shows in
// English.

import { fill, type Values } from '@ruvo/protocol/values/fill';
import { setPageLanguage } from '#/platform/locale';
import { inDeviceDigits, withOwnDigits } from './digits';
import { loadFeatureTexts } from './feature-texts';
import { LANGUAGES } from './languages';
import { pickLocale } from './live-texts';
import { dateLocale, deviceLocale, normalizeLocale, RTL_LOCALES } from './locale';
import { pluralCategory } from './plurals';

let locale = 'en';
let texts: ReadonlyMap<string, string> = new Map();
let translated: ReadonlySet<string> = new Set();

export const currentLocale = () => locale;
export const isRtlLocale = () => RTL_LOCALES.includes(locale);

/** Settles once every lookup returns the new language. */
export async function setLocale(tag: string): Promise<void> {
  const code = normalizeLocale(tag) ?? 'en';
  locale = code;
  texts = new Map();
  setPageLanguage(code, isRtlLocale());
  await Promise.all([loadTexts(code), loadFeatureTexts(code)]);
}

async function loadTexts(code: string) {
  const file = await LANGUAGES.get(code)?.ui();
  if (!file || locale !== code) return;
  const entries = Object.entries(file.texts());
  texts = new Map(
    isRtlLocale() ? entries.map(([english, text]) => [english, fromTheRight(inDeviceDigits(text))]) : entries,
  );
  translated = new Set(texts.values());
}

const FOREIGN_START = /^[^\u0590-\u08FF\u200F]*[A-Za-z{].*[\u0590-\u08FF]/s;
const HAS_FORMS = /^\w+:/;

/** Phones and browsers set a text the way its first letter runs, which may be that of a name. A mark before it helps. */
const fromTheRight = (text: string) =>
  FOREIGN_START.test(text) && !HAS_FORMS.test(text) ? `\u200F${text}` : text;

/**
 * The first screen waits for this; in English there is nothing to wait for. Some features speak the language of the
 * device's dates, which may be another than the app's.
 */
export const speakDeviceLanguage = () =>
  Promise.all([setLocale(deviceLocale()), loadFeatureTexts(pickLocale(dateLocale()))]);

/** The text in the app's language. What stands after "¦" only says which meaning is meant. */
export function tr(text: string): string;
export function tr(text: string | undefined): string | undefined;
export function tr(text: string | undefined) {
  if (!text) return text;
  const found = texts.get(text) ?? texts.get(text.trim());
  if (found !== undefined) return found;
  const end = text.indexOf('¦');
  return end < 0 ? text : text.slice(0, end);
}

/** Our English has no accents. A text with a digit was put together from a translated one. */
const LOOKS_ENGLISH = /^[^\d\u0080-\u2012\u2027-\uFFFF]+$/;

/** Whether an interface text shows in English for want of a translation. */
export const isLeftEnglish = (text: string): boolean =>
  locale !== 'en' &&
  !texts.has(text.trim()) &&
  // Some callers hand over what they have translated already.
  !translated.has(text) &&
  /[a-z]{2}/.test(text) &&
  LOOKS_ENGLISH.test(text);

/** The same for a text with placeholders, such as "Moved to {name}". */
export const trf = (template: string, values: Values) => fill(tr(template), withOwnDigits(values));

/** The same for a text with a form for each kind of count, such as "one:{n} chat|other:{n} chats". */
export function trn(count: number, template: string, values: Values = {}): string {
  const forms = pluralForms(tr(template));
  const text = forms.get(pluralCategory(locale, count)) ?? forms.get('other') ?? template;
  return fill(text, withOwnDigits({ ...values, n: count }));
}

function pluralForms(template: string) {
  const forms = new Map<string, string>();
  for (const part of template.split('|')) {
    const colon = part.indexOf(':');
    if (colon > 0) forms.set(part.slice(0, colon).trim(), part.slice(colon + 1));
  }
  return forms;
}
