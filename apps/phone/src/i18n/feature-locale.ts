// Some features speak the language in which the device writes dates, which may differ from the app's.
import { localeCandidates } from '#/platform/locale';
import { FEATURE_LOCALES } from './feature-texts';

/** The device's language tag for dates, if it can be read. */
export const dateLocale = () => localeCandidates().at(-1);

const TRADITIONAL_CHINESE = ['hant', 'tw', 'hk', 'mo'];

const OLD_CODES = new Map([
  ['iw', 'he'],
  ['in', 'id'],
]);

interface TagRules {
  /** Accepts the former codes of Hebrew and Indonesian too. */
  oldCodes?: boolean;
  /** Accepts "de" for German, but not "DE". */
  exactCase?: boolean;
}

/** Our code for a device's language tag, if we have one. */
export function featureLocale(tag = '', { oldCodes, exactCase }: TagRules = {}): string | undefined {
  const [written = '', ...subtags] = tag.replaceAll('_', '-').split('-');
  const language = exactCase ? written : written.toLowerCase();
  if (language === 'pt') return 'pt-BR';
  if (language === 'zh') {
    return subtags.some((subtag) => TRADITIONAL_CHINESE.includes(subtag.toLowerCase())) ? 'zh-TW' : 'zh-CN';
  }
  const code = (oldCodes && OLD_CODES.get(language)) || language;
  return FEATURE_LOCALES.includes(code) ? code : undefined;
}
