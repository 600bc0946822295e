/*
 * Plays a run that starts a hundred browser steps but sends no event with their results, so these
 * can only come from the stored rows. A counter in the history call tells how many rows were
 * fetched for that.
 */
import type { MessageRow } from '@ruvo/client/transcript/turns';
import { expect, test } from 'vitest';
import { never, openChat } from './testing/open-chat';

test('while a run uses the browser, its results are read as they are stored, each about once', async () => {
  const rows: MessageRow[] = [...Array(300).keys()].map((id) => ({
    id,
    role: 'assistant',
    content: 'Before',
  }));
  rows.push({ id: 300, role: 'user', content: 'Book it' });
  let read = 0;
  let start = (_: string) => {};
  const { actions, state, later } = await openChat({
    chat: (...[, , onEvent, , , , options]) => {
      options?.onAccepted?.();
      start = (callId) =>
        onEvent({ type: 'tool.started', name: 'browser_click', raw: { run_id: 'r1', tool_call_id: callId } });
      return never();
    },
    async messagesPage(_, { limit = rows.length } = {}) {
      const page = rows.slice(-limit);
      read += page.length;
      return { rows: page, more: page.length < rows.length };
    },
  });
  void actions.send('Book it');
  await later(1000);
  // Rows fetched while the chat was opened and the message sent don't count.
  read = 0;
  for (let step = 0; step < 100; step++) {
    const callId = `call-${step}`;
    start(callId);
    const tool_calls = [{ id: callId, function: { name: 'browser_click', arguments: '{}' } }];
    rows.push({ id: rows.length, role: 'assistant', tool_calls });
    rows.push({ id: rows.length, role: 'tool', tool_call_id: callId, content: `Page ${step}` });
    await later(2500);
  }
  const { steps } = state().turns.at(-1) ?? {};
  expect(steps?.map(({ result }) => result?.text)).toEqual(
    [...Array(100).keys()].map((step) => `Page ${step}`),
  );
  // Each step stores two rows, 200 in all, so the limit leaves room for some overlap between
  // reads. Fetching the 300 older rows at every step would come to over 30,000.
  expect(read).toBeLessThan(500);
});
