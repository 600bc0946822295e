import { isOpen, questionKey } from '@ruvo/client/transcript/approval-answers';
import type { Turn } from '@ruvo/client/transcript/turns';

/** The questions that wait for an answer. */
export const waitingQuestions = (turns: Turn[]): string[] =>
  turns.flatMap(({ approvals = [] }) =>
    approvals.filter(({ state }) => state === 'pending').map(questionKey),
  );

/** The ids of the turns with questions that aren't settled, whether or not an answer is on its way. */
export const askingTurns = (turns: Turn[]): string[] =>
  turns.filter(({ approvals }) => approvals?.some(isOpen)).map(({ id }) => id);

export const waitingCards = (turns: Turn[]): string => waitingQuestions(turns).join(',');
