// Which language the app speaks: chosen once from the device's own tags.
import { localeCandidates } from '#/platform/locale';
import { UI_STRINGS } from './languages';

export const RTL_LOCALES = ['ar', 'fa', 'he'];

const SUPPORTED = [...UI_STRINGS.keys(), 'en'];

/** Our code for a platform's language tag, if we have one. */
export function normalizeLocale(tag: string): string | undefined {
  const hyphenated = tag.replace('_', '-');
  const lower = hyphenated.toLowerCase();
  const exact = SUPPORTED.find((code) => code.toLowerCase() === lower);
  if (exact) return exact;
  if (/^zh-(tw|hk|hant)/.test(lower)) return 'zh-TW';
  if (lower.startsWith('zh')) return 'zh-CN';
  if (lower.startsWith('pt')) return 'pt-BR';
  const language = lower.split('-')[0];
  return SUPPORTED.find((code) => code === language);
}

export function deviceLocale(): string {
  for (const candidate of localeCandidates()) {
    const code = normalizeLocale(candidate);
    if (code) return code;
  }
  return 'en';
}
