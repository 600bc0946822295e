import type { Turn } from '@ruvo/client/transcript/turns';

/** Whether nothing can be seen of an answer yet. */
export const isBlank = (answer?: Turn) =>
  !answer ||
  (answer.status === 'streaming' &&
    !answer.text &&
    !answer.thinking &&
    answer.steps.length === 0 &&
    !answer.approvals?.length);
