/*
 * Checks that only an empty answer that is streaming or done counts as blank; a card or a failure
 * is something to see.
 */
import type { Turn } from '@ruvo/client/transcript/turns';
import { expect, test } from 'vitest';
import { isBlank } from './is-blank';

/**
 * Blank as it stands: each case lays its changes over it.
 */
const blank: Turn = { id: 't', role: 'assistant', text: '', steps: [], status: 'done' };
const card = {
  id: 's',
  name: 'ui_show',
  args: {},
  preview: null,
  status: 'done',
  endedAt: 1,
  textOffset: 0,
} as const;

test.each<[string, Partial<Turn>, boolean]>([
  ['an answer that has just begun', { status: 'streaming' }, true],
  ['one that ended without a word', {}, true],
  ['one that is only a card', { steps: [card] }, false],
  ['one that failed at once', { status: 'error' }, false],
])('%s', (_, turn, nothing) => {
  expect(isBlank({ ...blank, ...turn })).toBe(nothing);
});
