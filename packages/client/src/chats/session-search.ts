// What a search through all chats finds.

import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { dateS } from '../time-values';
import { stripProtocolMarkers } from '../transcript/markers';

export interface SessionSearchHit {
  sessionId: string;
  title: string | null;
  /** The passage that was found, with ">>>" and "<<<" around what matches. */
  snippet: string;
  role: 'user' | 'assistant' | null;
  /** Epoch seconds. */
  lastActive: number | null;
}

export const searchHits = (results: unknown): SessionSearchHit[] =>
  listOf(results).flatMap((result) => {
    const { session_id, title, snippet, role, last_active } = recordOf(result);
    if (!isText(session_id)) return [];
    return {
      sessionId: session_id,
      title: (isText(title) && stripProtocolMarkers(title)) || null,
      snippet: isText(snippet) ? stripProtocolMarkers(snippet) : '',
      role: role === 'user' || role === 'assistant' ? role : null,
      lastActive: typeof last_active === 'number' ? last_active : (dateS(last_active) ?? null),
    };
  });

/** The snippet on one line, in pieces: `hit` marks those that match. */
export const snippetParts = (snippet: string): { text: string; hit: boolean }[] =>
  snippet
    .replace(/\s+/g, ' ')
    .split(/>>>|<<</)
    .map((text, index) => ({ text, hit: index % 2 === 1 }))
    .filter(({ text }) => text !== '');
