/** The device's time zone by its name; nothing where that can't be read. */
export function deviceZone(): string | undefined {
  try {
    return Intl.DateTimeFormat().resolvedOptions().timeZone || undefined;
  } catch {
    return undefined;
  }
}

/** The name of a zone in which clocks may show another time than here. */
export const otherZone = (zone: string | undefined): string | undefined =>
  zone && zone !== deviceZone() ? zone.replaceAll('_', ' ') : undefined;
