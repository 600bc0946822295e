/*
 * Runs `loadToday` against a mocked server at a fixed noon, to check which commands count and when
 * the day is reported as incomplete. `has` sets how many chats there are and `history` builds what
 * each of them returns.
 */
import '#/state/testing/mock-phone';
import type { SessionHistory } from '@ruvo/client/chats/sessions-domain';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { loadToday } from './load-today';

/**
 * In local time, as the day's start is: midnight lies 720 minutes earlier.
 */
const NOON = new Date(2026, 4, 1, 12).getTime();
const MINUTE = 60_000;

/** One command a minute until now, of which the server gives the last ones. */
function history(commands: number, given = commands): SessionHistory {
  const rows = Array.from({ length: commands }, (_, index) => ({
    id: index,
    role: 'assistant',
    content: '',
    tool_calls: [{ id: `c${index}`, function: { name: 'terminal', arguments: `{"command":"${index}"}` } }],
    timestamp: NOON - (commands - index) * MINUTE,
  }));
  // Gives the newest rows, and `more` is true just when older ones were held back.
  return { messages: rows.slice(-given), runs: [], changes: [], more: given < commands };
}

function has(chats: number) {
  vi.spyOn(ostrel, 'sessions').mockResolvedValue(
    Array.from(
      { length: chats },
      (_, index) => ({ id: `${index}`, title: '', last_active: NOON - index }) as never,
    ),
  );
}

// Connections are set to an empty list rather than null, so `loadToday` doesn't go and fetch them.
beforeEach(() => {
  beginAccount();
  vi.spyOn(ostrel, 'me').mockRejectedValue(new Error());
  setState({ sessions: [], connections: [] });
});

test('a server that gives only so many rows is asked once more, and then the day lacks something', async () => {
  has(1);
  // Both requests get the same 100 rows. The second brings no more than the first, so asking stops
  // there, with the oldest row at 10:20 and the morning before it unread.
  const asked = vi.spyOn(ostrel, 'history').mockResolvedValue(history(300, 100));
  expect(await loadToday(NOON)).toMatchObject({ commands: 100, lacksChats: true });
  expect(asked).toHaveBeenCalledTimes(2);
  // These rows reach back to yesterday.
  asked.mockResolvedValue(history(2000, 1000));
  // 1000 minutes before noon is 19:20 the day before, so the day is covered, and 720 of the rows
  // fall after midnight.
  expect(await loadToday(NOON)).toMatchObject({ commands: 720, lacksChats: false });
});

test('with more chats than are read, nobody says that the rest did nothing', async () => {
  vi.spyOn(ostrel, 'history').mockResolvedValue(history(0));
  has(12);
  expect(await loadToday(NOON)).toMatchObject({ empty: true, lacksChats: false });
  // One chat above the limit of 12 goes unread, which is enough to make the day incomplete.
  has(13);
  expect(await loadToday(NOON)).toMatchObject({ empty: true, lacksChats: true });
});

test('what somebody denied isn’t told as done', async () => {
  has(1);
  const card = { runId: 'r', requestId: 'q', command: '', description: '', choices: [], after: { tools: 3 } };
  const denied = { approval: card, expired: false, answer: { choice: 'deny', via: null, afterS: null } };
  const approvals = [
    { ...denied, at: NOON },
    { ...denied, at: NOON - 24 * 60 * MINUTE },
  ];
  // Of three commands, today's denial takes one away. Yesterday's is dropped before matching, or
  // it would cost a second.
  vi.spyOn(ostrel, 'history').mockResolvedValue({ ...history(3), approvals });
  expect(await loadToday(NOON)).toMatchObject({ commands: 2 });
});
