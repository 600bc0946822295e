/*
 * Checks that an approval becomes a log entry with its secrets hidden, and that the log drops
 * repeats, the oldest entries and malformed stored items.
 */
import type { ChatApproval } from '@ruvo/client/chats/chat-events';
import { expect, test } from 'vitest';
import { type ApprovalLogEntry, append, entryFor, parseLog } from './approval-log';

const approval: ChatApproval = { runId: 'r', requestId: null, command: '', description: '', choices: [] };

test.each([
  [{ description: 'Send it' }, 'Send it', ''],
  [{ command: `curl -H "Authorization: Bearer ${'a1'.repeat(20)}"` }, '[hidden]', '[hidden]'],
  [{}, 'An action', ''],
])('%o is kept as "%s"', (fields, summary, command) => {
  const entry = entryFor({ ...approval, ...fields }, 'once', 'chat', 1);
  // `requestId` is null here, so the time, 1, takes its place in the id.
  expect(entry.id).toBe('r:1:once');
  expect(entry.summary).toContain(summary);
  expect(entry.command).toContain(command);
  expect(JSON.stringify(entry)).not.toContain('a1a1');
});

test('one answer is kept once, and the latest two hundred in all', () => {
  const entries = Array.from({ length: 201 }, (_, n) =>
    entryFor({ ...approval, runId: `${n}` }, 'deny', null, n),
  );
  const log = entries.reduce<readonly ApprovalLogEntry[]>(append, []);
  // Run 0 made room for the 201st entry, so the oldest one left has `ts` 1.
  expect([log.length, log[0]?.ts]).toEqual([200, 1]);
  expect(append(log, entries[200]!)).toBe(log);
  // The same run without a request id, but `ts` 201 instead of 200 makes it another question.
  const nextQuestion = entryFor({ ...approval, runId: '200', command: 'ls' }, 'deny', null, 201);
  expect(append(log, nextQuestion).at(-1)).toBe(nextQuestion);
  expect(parseLog([...log, { id: 'x' }])).toEqual(log);
});
