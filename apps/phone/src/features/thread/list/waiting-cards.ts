import type { Turn } from '@ruvo/client/transcript/turns';

/** The questions that wait for an answer. Without an id one question is told from the next by its command. */
export const waitingQuestions = (turns: Turn[]): string[] =>
  turns.flatMap(({ approvals = [] }) =>
    approvals
      .filter(({ state }) => state === 'pending')
      .map(({ runId, requestId, command }) => `${runId}:${requestId}:${command}`),
  );

export const waitingCards = (turns: Turn[]): string => waitingQuestions(turns).join(',');
