import type { Turn } from '@ruvo/client/transcript/turns';

/** Whether there is nothing to see of an answer, or nothing yet. How it failed or was stopped can be seen. */
export const isBlank = (answer?: Turn) =>
  !answer ||
  ((answer.status === 'streaming' || answer.status === 'done') &&
    !answer.text &&
    !answer.thinking &&
    answer.steps.length === 0 &&
    !answer.approvals?.length);
