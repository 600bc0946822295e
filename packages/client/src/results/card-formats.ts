// How result cards write hours, weekdays and prices. Times are those of the clocks where something happens, so the device's
// time zone must not move them.

const isDate = (date: Date) => !Number.isNaN(date.getTime());

/** The hour of a time such as "2026-07-04T15:00". */
export function hourOf(time: string, locale: string): string {
  const date = new Date(`${time.slice(0, 16)}:00Z`);
  if (!isDate(date)) return time.slice(11, 16);
  return date.toLocaleTimeString(locale, { hour: 'numeric', timeZone: 'UTC' });
}

/** The weekday of a date such as "2026-07-04". */
export function weekdayOf(day: string, locale: string, style: 'short' | 'long' = 'short'): string {
  const date = new Date(`${day}T12:00:00Z`);
  if (!isDate(date)) return day;
  return date.toLocaleDateString(locale, { weekday: style, timeZone: 'UTC' });
}

/** An amount in major units. Whole ones go without decimals. */
export function money(amount: number, currency: string | undefined, locale: string): string {
  const digits = Number.isInteger(amount) ? 0 : 2;
  const asPrice = {
    style: 'currency',
    currency,
    minimumFractionDigits: digits,
    maximumFractionDigits: digits,
  } as const;
  try {
    return new Intl.NumberFormat(locale, currency ? asPrice : { maximumFractionDigits: 2 }).format(amount);
  } catch {
    // Nobody knows that currency.
    return String(amount);
  }
}
