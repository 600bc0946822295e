/** Whether the text is a day of the calendar, as "YYYY-MM-DD". */
export function isRealDate(text: string): boolean {
  const [, year, month, day] = (/^(\d{4})-(\d\d)-(\d\d)$/.exec(text) ?? []).map(Number);
  if (!year || !month || !day || month > 12) return false;
  // Day 0 of the next month. Years below 100 would mean others; the calendar repeats after 400.
  return day <= new Date(Date.UTC(2000 + (year % 400), month, 0)).getUTCDate();
}
