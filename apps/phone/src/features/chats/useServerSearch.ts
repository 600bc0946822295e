import { searchable } from '@ruvo/client/chats/merge-search';
import type { SessionSearchHit } from '@ruvo/client/chats/session-search';
import { useEffect, useState } from 'react';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';

/** Whoever writes on within this time is still writing. */
const TYPING_MS = 300;

interface Answer {
  query: string;
  /** Null when the server couldn't be asked. */
  hits: SessionSearchHit[] | null;
}

/** What the server finds in the messages of all chats. Null unless it has answered this very query. */
export function useServerSearch(text: string, online: boolean) {
  const query = text.trim();
  const asks = online && searchable(query);
  const [answer, setAnswer] = useState<Answer | null>(null);
  useEffect(() => {
    if (!asks) return;
    let isLatest = true;
    const keep = (hits: Answer['hits']) => isLatest && setAnswer({ query, hits });
    const cancel = clock.after(TYPING_MS, () => {
      ostrel.searchSessions(query).then(keep, () => keep(null));
    });
    return () => {
      isLatest = false;
      cancel();
      setAnswer(null);
    };
  }, [query, asks]);
  const isAnswered = answer?.query === query;
  const hits = isAnswered ? answer.hits : null;
  return { hits, isSearching: asks && !isAnswered, hasFailed: isAnswered && hits === null };
}
