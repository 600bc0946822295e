import '#/state/testing/mock-phone';
import { expect, test, vi } from 'vitest';
import { texts } from '#/state/testing/phone';
import { hasPrefill, type Prefill, setPrefill, subscribePrefill, takePrefill } from './prefill';

function taken(sessionId: string | null): Prefill | null {
  let prefill: Prefill | null = null;
  takePrefill(sessionId, (given) => {
    prefill = given;
  });
  return prefill;
}

const file = { id: 'f1', name: 'a.png', mime: 'image/png', size: 1, kind: 'image' };

test('what waits for a composer is joined, and taken once', () => {
  const listener = vi.fn();
  const end = subscribePrefill(listener);
  setPrefill('chat', { text: 'One', files: [file] });
  setPrefill('chat', { text: '', files: [] });
  setPrefill('chat', { text: 'Two', files: [] });
  end();
  setPrefill(null, { text: 'Elsewhere', files: [] });
  expect(listener).toHaveBeenCalledTimes(3);
  expect(taken('chat')).toEqual({ text: 'One\nTwo', files: [file] });
  expect([hasPrefill('chat'), taken('chat'), hasPrefill(null)]).toEqual([false, null, true]);
});

test('a suggestion takes the place of whatever waits', () => {
  setPrefill('chat', { text: 'One', files: [file] });
  setPrefill('chat', { text: 'Ask for notes', files: [], suggestion: true });
  expect(taken('chat')).toEqual({ text: 'Ask for notes', files: [], suggestion: true });
});

test('what nobody has taken outlives the app', async () => {
  setPrefill('closed chat', { text: 'Not sent after all', files: [] });
  await vi.waitFor(() => expect([...texts.values()].join()).toContain('Not sent after all'));
});
