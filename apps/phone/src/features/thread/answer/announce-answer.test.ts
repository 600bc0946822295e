import '#/state/testing/mock-phone';
import { assistantTurn } from '@ruvo/client/transcript/new-turns';
import { expect, test, vi } from 'vitest';
import { announce } from '#/design/text/announce';
import { textOf } from '#/design/text/verbatim';
import { announceAnswer } from './announce-answer';

vi.mock('#/design/text/announce', () => ({ announce: vi.fn() }));

test('an answer is spoken as it is read, without its marks', async () => {
  await announceAnswer({ ...assistantTurn(), status: 'done', text: '> [!TIP]\n> **Heat** it by $Q = m$' });
  expect(vi.mocked(announce).mock.calls.map(([words]) => textOf(words))).toEqual(['Ruvo. Heat it by Q = m']);
});
