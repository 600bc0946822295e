import { parseConnectLine } from '@ruvo/protocol/connections/connect-line';
import { parseUiAction } from '@ruvo/protocol/live-cards/ui-action';
import { lt } from '#/i18n/live-texts';

/** What somebody did where the app wrote the message about it: a press on a card, a new connection. */
export function deedOf(message: string): string | null {
  const press = parseUiAction(message);
  if (press) return press.label;
  const connection = parseConnectLine(message);
  return connection && lt('connChip', { name: connection.name });
}
