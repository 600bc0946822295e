// Which language the app speaks: chosen from the device's own tags. Some features speak the language in which the device
// writes dates, which may differ from the app's.
import { localeCandidates } from '#/platform/locale';
import { LOCALES } from './languages';

export const RTL_LOCALES = ['ar', 'fa', 'he'];

const OLD_CODES = new Map([
  ['iw', 'he'],
  ['in', 'id'],
]);

/** Some phones still write the former codes of Hebrew and Indonesian. */
export const presentCode = (language: string) => OLD_CODES.get(language) ?? language;

interface TagRules {
  /** Accepts the former codes of Hebrew and Indonesian too. */
  oldCodes?: boolean;
  /** Accepts "de" for German, but not "DE". */
  exactCase?: boolean;
}

/** Our code for a platform's language tag, if we speak that language. */
export function normalizeLocale(tag = '', { oldCodes, exactCase }: TagRules = {}): string | undefined {
  // Android writes "zh_HK_#Hans".
  const [written = '', ...subtags] = tag.split(/[-_#@]+/);
  const language = exactCase ? written : written.toLowerCase();
  if (language === 'pt') return 'pt-BR';
  if (language === 'zh') return isTraditional(subtags) ? 'zh-TW' : 'zh-CN';
  const code = oldCodes ? presentCode(language) : language;
  return LOCALES.includes(code) ? code : undefined;
}

/** Chinese is chosen by its script. Only where the tag names none does the region tell. */
function isTraditional(subtags: string[]): boolean {
  const names = subtags.map((subtag) => subtag.toLowerCase());
  if (names.includes('hans')) return false;
  return ['hant', 'tw', 'hk', 'mo'].some((name) => names.includes(name));
}

export function deviceLocale(): string {
  for (const candidate of localeCandidates()) {
    const code = normalizeLocale(candidate);
    if (code) return code;
  }
  return 'en';
}

/** The device's language tag for dates, if it can be read. */
export const dateLocale = () => localeCandidates().at(-1);
