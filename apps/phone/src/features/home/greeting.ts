import { tr, trf } from '#/i18n/lookup';

function greetingAt(hour: number): string {
  if (hour < 5) return tr('Good night');
  if (hour < 12) return tr('Good morning');
  return hour < 18 ? tr('Good afternoon') : tr('Good evening');
}

/** What Ruvo says first, at that hour of the day. The name may be empty. */
export function greeting(hour: number, name: string): string {
  const text = greetingAt(hour);
  return name ? trf('{greeting}, {name}', { greeting: text, name }) : text;
}
