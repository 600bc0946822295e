import { newId } from './new-id';
import type { Turn, TurnAttachment } from './turns';

export const userTurn = (text: string, attachments?: TurnAttachment[]): Turn => ({
  id: newId('u'),
  role: 'user',
  text,
  steps: [],
  status: 'done',
  ...(attachments?.length && { attachments }),
});

/** An answer that is over, with nothing in it yet. */
export const emptyAnswer = (storedId?: string): Turn => ({
  id: storedId ?? newId('a'),
  storedId,
  role: 'assistant',
  text: '',
  steps: [],
  status: 'done',
});

/** The turn that a run's events fill. */
export const assistantTurn = (startedAt = Date.now()): Turn => ({
  ...emptyAnswer(),
  status: 'streaming',
  startedAt,
});
