import { presentCode } from '#/i18n/locale';
import { localeCandidates } from '#/platform/locale';

/** "de_AT", "zh_TW_#Hant" or "zh-Hant-TW": phones write their languages in their own ways. */
const PARTS = /^([a-z]{2,3})(?:[_-][a-z]{4})?(?:[_-]([a-z]{2}|\d{3})(?![a-z\d]))?/i;

/** The tag that recognizers know a language by, such as "de-AT". */
export function recognizedTag(tag = ''): string {
  const [, language = 'en', region = language === 'en' ? 'US' : ''] = PARTS.exec(tag) ?? [];
  const code = presentCode(language);
  return region ? `${code}-${region}` : code;
}

/** What people speak to this phone, region included. */
export const phoneLanguage = () => recognizedTag(localeCandidates()[0]);
