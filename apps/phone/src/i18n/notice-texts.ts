import { dateLocale, featureLocale } from './feature-locale';
import { featureTexts } from './feature-texts';
import type { FeatureTexts } from './feature-texts/en';

export const noticeLocale = (tag?: string) => featureLocale(tag, { oldCodes: true, exactCase: true });

let chosen: string | undefined;

function shownLocale(): string {
  chosen ??= noticeLocale(dateLocale()) ?? 'en';
  return chosen;
}

/** What a chat says about a run that was cut off. */
export const nt = (key: keyof FeatureTexts['notices'], locale = shownLocale()) =>
  featureTexts(locale).notices[key];
