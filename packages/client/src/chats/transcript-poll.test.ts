import { expect, test } from 'vitest';
import { browsingAfter, documentAppState, nextPollLimit, transcriptPollDue } from './transcript-poll';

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

test.each([
  [200, true, 'user', 200],
  [200, false, 'assistant', 200],
  [200, true, 'assistant', undefined],
  [undefined, true, 'user', undefined],
])('after a page of %s rows with more %s and a row of the %s, the limit is %s', (limit, more, role, next) =>
  expect(nextPollLimit(limit, { rows: [{ role }], more })).toBe(next),
);
