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
  const turn = { ...emptyAnswer(), approvals: [asks('rm a'), asks('rm b', 'approved'), asks('rm c')] };
  expect(waitingCards([emptyAnswer(), turn])).toBe('run:null:rm a,run:null:rm c');
  expect(waitingCards([emptyAnswer()])).toBe('');
});
