import { featureTexts } from './feature-texts';
import type { FeatureTexts } from './feature-texts/en';
import { dateLocale, normalizeLocale } from './locale';

export const noticeLocale = (tag?: string) => normalizeLocale(tag, { oldCodes: true, exactCase: true });

let chosen: string | undefined;

function shownLocale(): string {
  chosen ??= noticeLocale(dateLocale()) ?? 'en';
  return chosen;
}

/** What a chat says about a run that was cut off. */
export const nt = (key: keyof FeatureTexts['notices'], locale = shownLocale()) =>
  featureTexts(locale).notices[key];
