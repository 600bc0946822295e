// Not every user row was written by the user: the server puts its own in, and steering messages may stand
// twice.

import { oneLine } from '@ruvo/protocol/one-line';
import { parseAttachments } from '../attachments';
import { COMPACTION_KIND, isCompactionRow, isOutOfBand, STEER_KIND, stripProtocolMarkers } from './markers';
import { joinedText } from './tool-calls';
import type { MessageRow } from './turns';

/** How such a row shows: not at all, as a message to the assistant's team, or as the user's own. */
export type InjectedRow = { as: 'hidden' } | { as: 'team' | 'user'; text: string };

/** How many later messages may repeat a steering message that its run never took. */
const RESENT_WITHIN = 3;

const HIDDEN: InjectedRow = { as: 'hidden' };

export const isSteerRow = (row: MessageRow) => row.display_kind === STEER_KIND;

/** The rows by their positions; ordinary messages are not among them. */
export function injectedUserRows(
  rows: MessageRow[],
  mode: 'chat' | 'helper' = 'chat',
): Map<number, InjectedRow> {
  const injected = new Map<number, InjectedRow>();
  // From the end, so that the messages after a row are known when its turn comes.
  const later: string[] = [];
  for (let position = rows.length - 1; position >= 0; position--) {
    const row = rows[position];
    if (row?.role !== 'user') continue;
    const text = joinedText(row.content);
    const shown = injectedRow(row, text, mode);
    const resent = shown?.as === 'user' && later.slice(-RESENT_WITHIN).some(isRepeatOf(shown.text));
    if (shown) injected.set(position, resent ? HIDDEN : shown);
    if (!isSteerRow(row) && !isOutOfBand(text)) later.push(text);
  }
  return injected;
}

function injectedRow(row: MessageRow, text: string, mode: 'chat' | 'helper'): InjectedRow | undefined {
  if (row.display_kind === 'hidden' || row.display_kind === COMPACTION_KIND) return HIDDEN;
  const steer = isSteerRow(row);
  if (!steer && isCompactionRow(text)) return HIDDEN;
  if (!steer && !isOutOfBand(text)) return undefined;
  const shown = stripProtocolMarkers(text);
  if (shown.trim() === '') return HIDDEN;
  return { as: steer && mode === 'chat' ? 'user' : 'team', text: shown };
}

function isRepeatOf(text: string): (later: string) => boolean {
  const said = oneLine(text);
  return (later) => oneLine(parseAttachments(later).text) === said;
}
