// A message that a run reads at once: its current step is cut short, and the history tells whether it has answered.

import { oneLine } from '@ruvo/protocol/values/one-line';
import { isInterruptStandIn } from './markers';
import { type SteerItem, wasGiven } from './steering';
import { joinedText } from './tool-calls';
import type { MessageRow } from './turns';

export const markSendNow = (list: SteerItem[], id: string): SteerItem[] =>
  list.map((item) => {
    if (item.id !== id || item.state === 'sending') return item;
    return {
      ...item,
      state: 'interrupting',
      now: true,
      ...(item.state === 'delivered' && { taken: true }),
    };
  });

export const canSendNow = ({ state }: SteerItem): boolean =>
  state === 'delivered' || state === 'queued' || state === 'held';

/** Whether the assistant answered after it read a steering text. */
export function steerAnswered(rows: MessageRow[], text: string): boolean {
  const said = oneLine(text);
  const at = rows.findLastIndex(
    (row) => row.role === 'user' && oneLine(joinedText(row.content)).includes(said),
  );
  if (at === -1) return false;
  for (const row of rows.slice(at + 1)) {
    if (row.role === 'user' && !wasGiven(row)) return false;
    const reply = row.role === 'assistant' ? joinedText(row.content) : '';
    if (reply.trim() !== '' && !isInterruptStandIn(reply)) return true;
  }
  return false;
}
