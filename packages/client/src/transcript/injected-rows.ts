// Not every row with the role "user" is an ordinary message: the server adds its own, and messages that were handed
// to a running run ("steering") may be stored twice.

import { oneLine } from '@ruvo/protocol/values/one-line';
import { parseAttachments } from '../files/attachments';
import { COMPACTION_KIND, isCompactionRow, isOutOfBand, STEER_KIND, stripProtocolMarkers } from './markers';
import { joinedText } from './tool-calls';
import type { MessageRow } from './turns';

/** How such a row shows: not at all, as a message to the assistant's team, or as the user's own. */
type InjectedRow = { as: 'hidden' } | { as: 'team' | 'user'; text: string };

/**
 * A steering message that its run never read is sent again as an ordinary one. If one of so many later messages
 * repeats it, only that one shows.
 */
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
    const isResent = shown?.as === 'user' && later.slice(-RESENT_WITHIN).some(isRepeatOf(shown.text));
    if (shown) injected.set(position, isResent ? HIDDEN : shown);
    if (!isSteerRow(row) && !isOutOfBand(text)) later.push(text);
  }
  return injected;
}

function injectedRow(row: MessageRow, text: string, mode: 'chat' | 'helper'): InjectedRow | undefined {
  if (row.display_kind === 'hidden' || row.display_kind === COMPACTION_KIND) return HIDDEN;
  const isSteering = isSteerRow(row);
  if (!isSteering && isCompactionRow(text)) return HIDDEN;
  if (!isSteering && !isOutOfBand(text)) return undefined;
  const shown = stripProtocolMarkers(text);
  if (shown.trim() === '') return HIDDEN;
  return { as: isSteering && mode === 'chat' ? 'user' : 'team', text: shown };
}

function isRepeatOf(text: string): (later: string) => boolean {
  const said = oneLine(text);
  return (later) => oneLine(parseAttachments(later).text) === said;
}
