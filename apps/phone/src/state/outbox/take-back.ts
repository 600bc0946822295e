import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { OstrelClient } from '@ruvo/client/ostrel-client';
import { injectedUserRows } from '@ruvo/client/transcript/injected-rows';
import type { Replaced } from './outbox-rules';

/**
 * Takes a chat back to before a message that is written anew, when the app ended before the server could be heard to do so.
 * Refused when somebody has written more since.
 */
export async function takeBack(
  client: Pick<OstrelClient, 'messages' | 'rewindSession'>,
  sessionId: string,
  { id, behind }: Replaced,
) {
  const rows = await client.messages(sessionId);
  const injected = injectedUserRows(rows);
  const place = rows.findIndex((row) => String(row.id) === id);
  const isGone = id !== undefined && place === -1;
  if (isGone) return;
  const later = rows.filter(({ role }, at) => at > place && role === 'user' && !injected.has(at));
  if (id === undefined || later.length > behind)
    throw new OstrelApiError(409, 'not_rewindable', 'The chat has gone on since.');
  await client.rewindSession(sessionId, id);
}
