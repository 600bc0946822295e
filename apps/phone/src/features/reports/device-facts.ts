/*
 * Joins the platform's facts about the app and the device with the date locale, which is read anew
 * at each call.
 */
import { dateLocale } from '#/i18n/locale';
import { about } from '#/platform/about';

export interface DeviceFacts {
  appVersion: string;
  /**
   * Without one, the report's text gives the version alone, with no brackets.
   */
  build: string | null;
  platform: string;
  osVersion: string;
  device: string;
  /**
   * Without one, the report's text has no line for the language.
   */
  locale?: string;
}

export const deviceFacts = (): DeviceFacts => ({ ...about, locale: dateLocale() });
