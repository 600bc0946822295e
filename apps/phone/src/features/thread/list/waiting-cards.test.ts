/*
 * Checks the joined key of waiting questions: turns without questions add nothing to it, and it is
 * empty once none waits.
 */
import { emptyAnswer } from '@ruvo/client/transcript/new-turns';
import type { TurnApproval } from '@ruvo/client/transcript/turns';
import { expect, test } from 'vitest';
import { waitingCards } from './waiting-cards';

const asks = (command: string, state: TurnApproval['state'] = 'pending'): TurnApproval => ({
  runId: 'run',
  requestId: null,
  command,
  description: '',
  choices: ['once', 'deny'],
  state,
});

test('questions that wait are told apart by what they ask', () => {
  const waiting = (...approvals: TurnApproval[]) =>
    waitingCards([emptyAnswer(), { ...emptyAnswer(), approvals }]);
  // The approved question is filtered out before the keys are joined, which leaves 'rm a' on both
  // sides.
  expect(waiting(asks('rm a'), asks('rm b', 'approved'))).toBe(waiting(asks('rm a')));
  expect(waiting(asks('rm a'))).not.toBe(waiting(asks('rm b')));
  expect(waiting(asks('rm a', 'approved'))).toBe('');
});
