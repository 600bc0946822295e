import { formatMoney } from '@ruvo/protocol/payments/money';
import { dateLocale } from './locale';

/** Only in Canada does "$" alone mean Canadian dollars: everybody else reads "CA$". */
export const shownMoney = (minor: number, currency: string) =>
  formatMoney(minor, currency, /[-_]CA(?![a-z])/i.test(dateLocale() ?? '') ? 'en-CA' : 'en-GB');

/** Whether "$" alone means US dollars where the device is at home, whichever language the app speaks there. */
export function isUsDollar(home = dateLocale()): boolean {
  try {
    // Android writes "en_CA".
    const locale = home?.replaceAll('_', '-');
    return !new Intl.NumberFormat(locale, { style: 'currency', currency: 'USD' }).format(0).includes('US');
  } catch {
    return true;
  }
}
