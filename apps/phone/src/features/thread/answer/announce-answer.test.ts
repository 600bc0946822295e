/*
 * Checks what announceAnswer hands to announce: the plain words of a finished answer, or just the
 * news that it was stopped. The speaking itself is mocked.
 */
import '#/state/testing/mock-phone';
import { assistantTurn } from '@ruvo/client/transcript/new-turns';
import { expect, test, vi } from 'vitest';
import { announce } from '#/design/text/announce';
import { textOf } from '#/design/text/verbatim';
import { announceAnswer } from './announce-answer';

vi.mock('#/design/text/announce', () => ({ announce: vi.fn() }));

test.each([
  ['as it is read, without its marks', 'done', 'Ruvo. Heat it by Q = m'],
  ['no more once it is stopped, which is told instead', 'stopped', 'Stopped'],
] as const)('an answer is spoken %s', async (_, status, spoken) => {
  // The mock is shared by both rows, and the exact list below would otherwise include the first
  // row's words.
  vi.mocked(announce).mockClear();
  await announceAnswer({ ...assistantTurn(), status, text: '> [!TIP]\n> **Heat** it by $Q = m$' });
  expect(vi.mocked(announce).mock.calls.map(([words]) => textOf(words))).toEqual([spoken]);
});
