import { digitSystem } from './digits';
import { currentLocale } from './lookup';

/** A language for what writes numbers and times by itself, with the digits of the counts beside them. */
export const numberLocale = (language = currentLocale()) => `${language}-u-nu-${digitSystem()}`;

/** A number with the marks of the app's language: "1,234.5", "1.234,5". */
export function numberText(value: number, options?: Intl.NumberFormatOptions): string {
  try {
    return new Intl.NumberFormat(numberLocale(), options).format(value);
  } catch {
    return String(value);
  }
}
