/*
 * Checks that work begun in a card survives a restart, which card it belongs to, and which of it
 * gives way when there is too much. The first test writes through `changeWork`, `keepPress` and
 * `unsent`, lets `restart` empty the memory and load the stored text, and compares what comes
 * back. The others look at the keys from `cardKey` and at the limit of 100 entries.
 */
import '#/state/testing/mock-phone';
import { foldCards } from '@ruvo/protocol/live-cards/fold-cards';
import { expect, test, vi } from 'vitest';
import { pathKey } from '#/state/storage/kept-by-key';
import { clearTrustData, loadTrustStores } from '#/state/storage/trust-stores';
import { texts } from '#/state/testing/phone';
import { edited, newWork } from './card-work';
import { changeWork, keepPress, workOf } from './kept-work';
import { cardKey, forgetChat, unsent } from './unsent';

const card = pathKey('chat', 'card');
/**
 * Goes on from the card's own path, yet is an entry of its own beside the card's work.
 */
const conflict = pathKey('chat', 'card', 'merge', 'h1');

/** The app starts again with what it has stored, once that is the case. */
async function restart(isStored: (text: string) => boolean) {
  const read = () => texts.get('ostrel.cards.v1') ?? '';
  // Nothing waits for the writes made before, so a single read could still find the old text.
  await vi.waitFor(() => expect(read()).toSatisfy(isStored));
  const stored = read();
  // The text is copied before this and put back after it, so the load finds it whatever clearing
  // does to the storage. The check in between shows that memory is really empty and that later
  // values come from the text.
  await clearTrustData();
  expect([workOf(card), unsent.at(conflict)]).toEqual([undefined, undefined]);
  texts.set('ostrel.cards.v1', stored);
  await loadTrustStores();
}

test('what was begun in a card outlives the app, also when it was sent', async () => {
  // Values that are easily lost in storing: a plain object would put '10' before 'name' and
  // inherits a 'constructor', and plain JSON turns a nested Map into {}.
  const edits = new Map<string, unknown>([
    ['name', 'Ann'],
    ['10', ['a', 'b']],
    ['constructor', true],
    ['merge', new Map<string, unknown>([['h2', { choice: 'edit', lines: ['One'] }]])],
  ]);
  const work = edited(newWork(3), edits);
  changeWork(card, () => work);
  void unsent.change(conflict, () => 'By hand');
  await restart((text) => text.includes('By hand'));
  expect(workOf(card)).toEqual(work);
  expect(unsent.at(conflict)).toBe('By hand');

  // A press that waits may be cancelled, or refused.
  const pressed = { ...newWork(3), sent: { version: 3, edits, message: 'Sent' } };
  keepPress(card, { version: 3, actionId: 'send', at: 0 }, pressed);
  // 'Sent' occurs in the message alone, so finding it means that the newer work has been written.
  await restart((text) => text.includes('Sent'));
  expect(workOf(card)).toEqual(pressed);
  // It wasn't saved, and so didn't go along.
  expect(unsent.at(conflict)).toBe('By hand');
});

test('what was typed belongs to the card in its message, not to a later one with its id', () => {
  // The card is 'trip' each time, so only the step's id and the call can make a difference to the
  // key.
  const keyOf = (id: string, callId: string) => {
    const shown = { id, callId, name: 'ui_show', args: { spec: {} }, result: { json: { card_id: 'trip' } } };
    return [...foldCards([shown]).values()].map((folded) => cardKey('chat', folded));
  };
  // The app names its steps anew when it starts.
  expect(keyOf('t-1', 'call')).toEqual(keyOf('7.0', 'call'));
  expect(keyOf('t-1', 'call')).not.toEqual(keyOf('t-2', 'later'));
});

test('the oldest give way, and all of a chat goes with it', () => {
  // One key more than the limit: 51 even ones and 50 odd ones, in two chats.
  const keys = Array.from({ length: 101 }, (_, index) => pathKey(index % 2 ? 'odd' : 'even', `${index}`));
  const isKept = (key = '') => unsent.at(key) !== undefined;
  for (const key of keys.slice(0, 100)) void unsent.change(key, () => 'Text');
  // A change makes an entry the newest again. The 101st then pushes out keys[1] and not keys[0].
  void unsent.change(keys[0] ?? '', () => 'Changed');
  void unsent.change(keys[100] ?? '', () => 'Text');
  expect(keys.filter((key) => !isKept(key))).toEqual([keys[1]]);
  forgetChat({ sessionId: 'odd' });
  expect(keys.filter(isKept)).toEqual(keys.filter((key) => key.includes('even')));
});
