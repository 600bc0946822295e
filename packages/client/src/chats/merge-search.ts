import { filterSessions, type SessionRow } from './session-rows';
import type { SessionSearchHit } from './session-search';

/** A chat that a search has found. */
export interface FoundSession extends SessionRow {
  /** The passage in which it was found, marked like that of a hit. */
  snippet?: string;
}

/** Whether the server is asked as well: a single letter is found all over. */
export const searchable = (query: string): boolean => query.trim().length >= 2;

/**
 * What the phone has found, in its own order, and below that what only the server found, in the server's. So nothing moves
 * when that comes.
 */
export function mergeSearch(
  rows: SessionRow[],
  query: string,
  hits: SessionSearchHit[] = [],
): FoundSession[] {
  const local = filterSessions(rows, query);
  if (hits.length === 0) return local;

  const snippets = new Map<string, string>();
  for (const { sessionId, snippet } of hits) {
    if (snippet && !snippets.has(sessionId)) snippets.set(sessionId, snippet);
  }
  const withSnippet = (row: SessionRow): FoundSession => {
    const snippet = snippets.get(row.id);
    return snippet ? { ...row, snippet } : row;
  };

  const known = new Map(rows.map((row) => [row.id, row]));
  const found = new Map(local.map((row) => [row.id, withSnippet(row)]));
  for (const hit of hits) {
    if (!found.has(hit.sessionId))
      found.set(hit.sessionId, withSnippet(known.get(hit.sessionId) ?? rowOf(hit)));
  }
  return [...found.values()];
}

const rowOf = ({ sessionId, title, lastActive }: SessionSearchHit): SessionRow => ({
  id: sessionId,
  title,
  ...(lastActive !== null && { last_active: lastActive }),
});
