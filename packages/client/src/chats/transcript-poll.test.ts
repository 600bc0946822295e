import { expect, test } from 'vitest';
import { browsingAfter, documentAppState, joinPoll, transcriptPollDue } from './transcript-poll';

test.each([
  ['Browser_Click', true],
  ['ruvo__user_browser_open', true],
  ['browser', false],
  ['my_browser_tool', false],
])('the start of %s means browsing: %s', (name, browsing) => {
  expect(browsingAfter(!browsing, { type: 'tool.started', raw: {}, name })).toBe(browsing);
  expect(browsingAfter(browsing, { type: 'tool.completed', raw: {}, name: 'x' })).toBe(browsing);
});

test('a poll is due while browsing in the foreground', () => {
  const state = { browsing: true, inFlight: false, aborted: false, appState: 'active' };
  expect(transcriptPollDue(state)).toBe(true);
  for (const change of [
    { browsing: false },
    { inFlight: true },
    { aborted: true },
    { appState: 'background' },
  ]) {
    expect(transcriptPollDue({ ...state, ...change })).toBe(false);
  }
  expect(documentAppState()).toBe('active');
  expect(documentAppState({ hidden: true, visibilityState: 'hidden' })).toBe('background');
});

const user = { id: 1, role: 'user' };
const row = (id: number) => ({ id, role: 'tool' });
test.each([
  ['goes on from what is known', [user, row(2), row(3)], [row(3), row(4)], [user, row(2), row(3), row(4)]],
  ['begins behind it', [user, row(2)], [row(4), row(5)], null],
  ['reaches back to the message', [], [user, row(2)], [user, row(2)]],
  ['has only what nobody said', [], [{ ...user, display_kind: 'hidden' }, row(2)], null],
])('a page that %s', (_, known, rows, joined) => {
  expect(joinPoll(known, { rows, more: true })).toEqual(joined);
  expect(joinPoll(known, { rows, more: false })).toEqual(joined ?? rows);
});
