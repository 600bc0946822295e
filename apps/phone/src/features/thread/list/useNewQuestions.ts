import type { Turn } from '@ruvo/client/transcript/turns';
import { useEffect, useEffectEvent, useState } from 'react';
import type { ListHandle } from './list-props';
import { waitingCards, waitingQuestions } from './waiting-cards';

/** The question's card is measured by then. */
const DELAY_MS = 350;

/**
 * Takes whoever reads higher up to a question that comes while the chat is open, unless it is answered at once. While they have
 * another one in front of them, it waits.
 */
export function useNewQuestions(
  turns: Turn[],
  isAnswering: boolean,
  list: ListHandle | null,
  toEnd: () => void,
) {
  const [seen] = useState(() => new Set(waitingQuestions(turns)));
  const noteAll = () => {
    for (const question of waitingQuestions(turns)) seen.add(question);
  };
  const isMissed = useEffectEvent(() => {
    const isNew = waitingQuestions(turns).some((question) => !seen.has(question));
    if (isNew && !list?.getState().isFollowingEnd) return true;
    noteAll();
    return false;
  });
  const show = useEffectEvent(() => {
    noteAll();
    toEnd();
  });
  const waiting = waitingCards(turns);
  useEffect(() => {
    if (waiting === '' || isAnswering || !isMissed()) return;
    const timer = setTimeout(() => show(), DELAY_MS);
    return () => clearTimeout(timer);
  }, [waiting, isAnswering]);
}
