/*
 * Checks the queue of text and files that wait for a chat's composer: its order, how suggestions
 * replace each other, the move to a new chat, and storage. The tests share one store and partly
 * the same keys, so what one leaves behind is there for the next.
 */
import '#/state/testing/mock-phone';
import { expect, test, vi } from 'vitest';
import { texts } from '#/state/testing/phone';
import { rescueDraft } from './drafts';
import { hasPrefill, type Prefill, setPrefill, subscribePrefill, takePrefill } from './prefill';

function taken(sessionId: string | null): Prefill[] {
  const prefills: Prefill[] = [];
  takePrefill(sessionId, (given) => prefills.push(given));
  return prefills;
}

const file = { id: 'f1', name: 'a.png', mime: 'image/png', size: 1, kind: 'image' };

test('what waits for a composer is taken once, in its order', () => {
  const listener = vi.fn();
  const end = subscribePrefill(listener);
  setPrefill('chat', { text: 'One', files: [file] });
  setPrefill('chat', { text: 'Two', files: [] });
  end();
  setPrefill(null, { text: 'Elsewhere', files: [] });
  // One call for each `setPrefill` before `end()`. The call that subscribing itself brings comes
  // after a promise, when the listener has already gone.
  expect(listener).toHaveBeenCalledTimes(2);
  expect(taken('chat')).toEqual([
    { text: 'One', files: [file] },
    { text: 'Two', files: [] },
  ]);
  expect([hasPrefill('chat'), taken('chat'), hasPrefill(null)]).toEqual([false, [], true]);
});

test('a suggestion takes the place of another one, and of nothing that somebody wrote', () => {
  setPrefill('chat', { text: 'Quiz me', files: [], suggestion: true });
  setPrefill('chat', { text: 'Not sent', files: [file] });
  setPrefill('chat', { text: 'Ask for notes', files: [], suggestion: true });
  expect(taken('chat').map(({ text }) => text)).toEqual(['Not sent', 'Ask for notes']);
});

test('what came back to a chat that another device deletes waits in the next new one', () => {
  // The first test left 'Elsewhere' under null, which would come before the moved prefill.
  taken(null);
  setPrefill('deleted', { text: 'Not sent', files: [file] });
  rescueDraft('deleted');
  expect(taken(null)).toEqual([{ text: 'Not sent', files: [file] }]);
});

test('what nobody has taken outlives the app', async () => {
  setPrefill('closed chat', { text: 'Not sent after all', files: [] });
  // `setPrefill` doesn't wait for its write, so this polls the storage.
  await vi.waitFor(() => expect([...texts.values()].join()).toContain('Not sent after all'));
});
