/*
 * Checks that storedUserId returns a numeric id directly and otherwise pairs user messages from
 * the end: m-1, second from last, gets 6, while an unknown id or different text gives null.
 */
import { expect, it } from 'vitest';
import { storedUserId } from './edit-message';

it('finds the stored message behind a turn', () => {
  const message = (id: string, content: string) => ({ id, role: 'user', content });
  const local = [message('m-1', 'a'), message('m-2', 'b')];
  const stored = [
    message('5', 'x'),
    message('6', 'a'),
    { id: '7', role: 'assistant', content: '' },
    message('8', 'b'),
  ];
  expect(['12', 'm-1', 'm-2', 'm-3'].map((id) => storedUserId(local, stored, id))).toEqual([12, 6, 8, null]);
  expect(storedUserId(local, [message('8', 'other')], 'm-2')).toBeNull();
});
