import { questionKey } from '@ruvo/client/transcript/approval-answers';
import type { Turn } from '@ruvo/client/transcript/turns';

/** The questions that wait for an answer. */
export const waitingQuestions = (turns: Turn[]): string[] =>
  turns.flatMap(({ approvals = [] }) =>
    approvals.filter(({ state }) => state === 'pending').map(questionKey),
  );

/** The turns in which they stand, by their ids. */
export const waitingTurns = (turns: Turn[]): string[] =>
  turns.flatMap((turn) => (waitingQuestions([turn]).length > 0 ? turn.id : []));

export const waitingCards = (turns: Turn[]): string => waitingQuestions(turns).join(',');
