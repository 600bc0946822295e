import { dateLocale } from './locale';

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
