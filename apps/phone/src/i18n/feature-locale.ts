// Which language a feature speaks that goes by the way the device writes dates.
import { localeCandidates } from '#/platform/locale';
import { FEATURE_LOCALES } from './feature-texts';

/** The device's tag for its dates, as far as it can be read. */
export const dateLocale = () => localeCandidates().at(-1);

const TRADITIONAL_CHINESE = ['hant', 'tw', 'hk', 'mo'];

const OLD_CODES = new Map([
  ['iw', 'he'],
  ['in', 'id'],
]);

interface TagRules {
  /** Knows Hebrew and Indonesian by their former codes too. */
  oldCodes?: boolean;
  /** Takes "de" for German, but not "DE". */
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
