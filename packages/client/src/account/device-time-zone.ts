/** The device's IANA time zone, null when the platform can't tell. */
export function deviceTimeZone(): string | null {
  try {
    const { timeZone } = new Intl.DateTimeFormat().resolvedOptions();
    return timeZone && timeZone !== 'Etc/Unknown' ? timeZone : null;
  } catch {
    return null;
  }
}
