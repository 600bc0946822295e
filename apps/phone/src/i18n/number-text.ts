import { currentLocale } from './lookup';

/**
 * A number with the marks of the app's language: "1,234.5", "1.234,5". Its digits are those of the counts that stand beside
 * it, which texts take as they are.
 */
export function numberText(value: number, options?: Intl.NumberFormatOptions): string {
  try {
    return new Intl.NumberFormat(currentLocale(), { numberingSystem: 'latn', ...options }).format(value);
  } catch {
    return String(value);
  }
}
