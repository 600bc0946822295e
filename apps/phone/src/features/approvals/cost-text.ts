/*
 * Builds the one translated sentence that shows an action's price, the chat total and, where one
 * is set, the limit.
 */
import type { ApprovalCost } from '@ruvo/client/chats/chat-events';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import { tr, trf } from '#/i18n/lookup';
import { numberText } from '#/i18n/number-text';

/** What an action costs, and what the chat has spent so far. */
export function costText({ low, high, unit, spent, limit }: ApprovalCost): string {
  // Equal bounds give a single amount: 3 and 3 read "3", while 3 and 5 read "3–5".
  const values = {
    price: low === high ? amount(low) : `${amount(low)}–${amount(high)}`,
    unit: unit.toLowerCase() === 'credits' ? tr('credits') : shownText(unit),
    spent: amount(spent),
  };
  // Only null means no limit; a limit of 0 still gets the longer sentence.
  return limit === null
    ? trf('This costs {price} {unit} · chat total {spent} {unit}', values)
    : trf('This costs {price} {unit} · chat total {spent} of {limit} {unit}', {
        ...values,
        limit: amount(limit),
      });
}

const amount = (value: number) => numberText(value, { maximumFractionDigits: 2 });
