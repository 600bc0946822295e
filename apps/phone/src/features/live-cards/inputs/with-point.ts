import { dateLocale } from '#/i18n/feature-locale';

/** Whether people here write "3,5". */
function usesComma(locale: string | undefined): boolean {
  try {
    return new Intl.NumberFormat(locale).format(0.5).includes(',');
  } catch {
    return false;
  }
}

/** What was typed, with a point before the decimals: that's how cards take numbers, and some keyboards only have a comma. */
export const withPoint = (typed: string, locale = dateLocale()) =>
  usesComma(locale) ? typed.replace(',', '.') : typed;
