import { digitSystem } from './digits';
import { currentLocale } from './lookup';

/** A number with the marks of the app's language: "1,234.5", "1.234,5". Its digits are those of the counts beside it. */
export function numberText(value: number, options?: Intl.NumberFormatOptions): string {
  try {
    return new Intl.NumberFormat(currentLocale(), { numberingSystem: digitSystem(), ...options }).format(
      value,
    );
  } catch {
    return String(value);
  }
}
