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

/** Whether people here write "1.500" for fifteen hundred. */
function groupsByPoint(locale: string | undefined): boolean {
  try {
    return new Intl.NumberFormat(locale).format(1_500_000).includes('.');
  } catch {
    return false;
  }
}

/** Whether a number that `withPoint` gave may just as well be thousands: "1.500", and not "0.500". */
export const mayBeThousands = (number: string, locale = dateLocale()): boolean =>
  /^\s*[+-]?[1-9]\d*\.\d{3}\s*$/.test(number) && groupsByPoint(locale);

/**
 * What was typed, with the digits and the point that cards take in numbers: some keyboards only have a comma, and some have
 * digits of their own.
 */
export function withPoint(typed: string, locale = dateLocale()): string {
  const number = plainDigits(typed);
  return usesComma(locale) ? number.replace(',', '.') : number;
}
