import { DONE_WITH_PAGE } from '@ruvo/protocol/computers/done-with-page';
import { parseConnectLine } from '@ruvo/protocol/connections/connect-line';
import { parseUiAction } from '@ruvo/protocol/live-cards/ui-action';
import type { ReactElement } from 'react';
import { verbatim } from '#/design/text/verbatim';
import { turnSlots } from '#/features/thread/answer/turn-slots';
import { lt } from '#/i18n/live-texts';
import { DeedChip } from './DeedChip';

/** What somebody did where the app wrote the message about it: a press on a card, a new connection, a page that is done. */
export function deedOf(message: string): ReactElement | null {
  if (message === DONE_WITH_PAGE) return <DeedChip text={DONE_WITH_PAGE} />;
  const press = parseUiAction(message);
  if (press) return <turnSlots.ActionChip press={press} />;
  const connection = parseConnectLine(message);
  return connection && <DeedChip text={verbatim(lt('connChip', { name: connection.name }))} />;
}
