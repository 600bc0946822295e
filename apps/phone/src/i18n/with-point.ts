import { plainDigits } from '@ruvo/protocol/values/plain-digits';
import { dateLocale } from '#/i18n/locale';

/** Whether people here write "3,5". */
function usesComma(locale: string | undefined): boolean {
  try {
    return new Intl.NumberFormat(locale).format(0.5).includes(',');
  } catch {
    return false;
  }
}

/**
 * What was typed, with the digits and the point that cards take in numbers: some keyboards only have a comma, and some have
 * digits of their own.
 */
export function withPoint(typed: string, locale = dateLocale()): string {
  const number = plainDigits(typed);
  return usesComma(locale) ? number.replace(',', '.') : number;
}
