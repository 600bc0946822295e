/*
 * Turns a press on a card into a chip for the thread, worded with the help of that card's spec.
 */
import { actionChipText } from '@ruvo/protocol/live-cards/action-chip-text';
import type { UiAction } from '@ruvo/protocol/live-cards/ui-action';
import { verbatim } from '#/design/text/verbatim';
import { useLive } from '#/features/live-cards/thread/live-context';
import { DeedChip } from '#/features/thread/message/DeedChip';
import { lt } from '#/i18n/live-texts';
import { trf } from '#/i18n/lookup';

/** What somebody pressed on a card, in the card's own words. */
export function ActionChip({ press }: { press: UiAction }) {
  const { cards } = useLive().thread;
  // If the thread has no such card, the spec is undefined and the text has to come from the press
  // alone.
  const text = actionChipText(press, cards.get(press.card_id)?.spec, trf);
  return <DeedChip text={verbatim(text)} label={verbatim(`${lt('sent')}: ${text}`)} />;
}
