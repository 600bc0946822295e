/*
 * Puts a pane through series of steps, without a server or a clock, and checks which tabs show,
 * which is in front, which page is handed over and whether the pane is open. Small helpers turn a
 * view or a change in the run into a step, and the steps are applied in order to a chat at rest.
 * The tests share the counter that numbers the views.
 */
import type { BrowserTab, BrowserView } from '@ruvo/protocol/computers/remote-browser';
import { expect, test } from 'vitest';
import {
  closed,
  dismissed,
  givenBack,
  left,
  newPane,
  opened,
  type PaneState,
  picked,
  seen,
  takenOver,
  worked,
} from './pane-state';

let seq = 0;
const tab = (id: string, more?: Partial<BrowserTab>): BrowserTab => ({
  id,
  title: id,
  url: '',
  active: false,
  loading: false,
  busy: false,
  openedBy: 'agent',
  handoff: null,
  lastActivityAt: 1,
  ...more,
});
const handedOver = (id: string, at: number) => tab(id, { handoff: { message: 'Sign in', at } });

type Step = (state: PaneState) => PaneState;
/**
 * A view replaces the whole list of tabs, so one that is left out has closed.
 */
const shows =
  (...tabs: BrowserTab[]): Step =>
  (state) =>
    seen(state, { ...state.view, epoch: 'e', seq: ++seq, tabs } satisfies BrowserView);
const runs: Step = (state) => worked(state, { streaming: true, browsing: false, used: true });
const browses: Step = (state) => worked(state, { streaming: true, browsing: true, used: true });
const rests: Step = (state) => worked(state, { streaming: false, browsing: false, used: true });
/**
 * The chat has used the browser and is at rest. So the tabs of the first view count as there
 * before it, unless a run has begun by then.
 */
const after = (...steps: Step[]) => steps.reduce((state, step) => step(state), rests(newPane()));

// Expected are the ids of the tabs, then whether the pane is open. In the chat opened in a run,
// tab a shows while others is null. At rest it is counted among them and goes, and leaving holds
// the empty pane open until the step left.
test.each<[string, Step[], string]>([
  ['a browser that nobody has used', [shows()], ''],
  ['tabs from before the chat', [shows(tab('old'))], ''],
  ['unless they wait for the user', [shows(tab('old'), handedOver('asks', 1))], 'asks open'],
  ['the first call', [shows(), browses], ' open'],
  ['a tab that came later, also after the run', [shows(), runs, shows(tab('new')), rests], 'new open'],
  [
    'an old tab, once the run has used it',
    [shows(tab('old')), runs, shows(tab('old', { busy: true })), shows(tab('old')), rests],
    'old open',
  ],
  ['a chat opened in a run: quiet tabs go with it', [runs, shows(tab('a')), rests], ' open'],
  ['and soon the pane', [runs, shows(tab('a')), rests, left], ''],
  ['tabs that are gone', [shows(), shows(tab('a')), shows()], 'a open'],
  ['until they are taken away', [shows(), shows(tab('a')), shows(), (s) => dismissed(s, 'a'), left], ''],
  ['a pane that was closed', [shows(), closed, shows(tab('a'))], 'a'],
  ['which a hand-over opens', [shows(), closed, shows(handedOver('a', 1))], 'a open'],
  ['once', [shows(), shows(handedOver('a', 1)), closed, shows(handedOver('a', 1))], 'a'],
  [
    'and again when it is a new one',
    [shows(), shows(handedOver('a', 1)), closed, shows(handedOver('a', 2))],
    'a open',
  ],
  [
    'of a browser that another chat or a helper uses, the page that waits for the user',
    [
      shows(),
      (s) => worked(s, { streaming: false, browsing: false, used: false }),
      shows(tab('b'), handedOver('a', 1)),
    ],
    'a open',
  ],
  ['a pane that was opened', [shows(), opened], ' open'],
])('%s', (_, steps, expected) => {
  const { tabs, open } = after(...steps);
  expect(tabs.map(({ id }) => id).join() + (open ? ' open' : '')).toBe(expected);
});

test('a hand-over comes to the front', () => {
  const chosen = after(shows(), shows(tab('a'), tab('b', { active: true })), (state) => picked(state, 'a'));
  expect(chosen.front?.id).toBe('a');
  // The new hand-over clears the pick of a, which would win otherwise.
  expect(shows(tab('a'), handedOver('b', 1))(chosen).front?.id).toBe('b');
});

test('whoever types into a page stays there, also when another one asks for them', () => {
  const late = (id: string, lastActivityAt: number) => ({ ...handedOver(id, 1), lastActivityAt });
  // The hand-over of b is announced as well, but a is still the handed page and so stays in front.
  const typing = after(shows(), shows(late('a', 1)), shows(late('a', 3), late('b', 2)));
  expect(typing.front?.id).toBe('a');
  expect(picked(typing, 'b').front?.id).toBe('b');
  expect(typing.front && givenBack(typing, typing.front).front?.id).toBe('b');
});

test('a window that the user opens in a page comes to the front, and the page is back once it closes', () => {
  const other: Step = (state) => worked(state, { streaming: false, browsing: false, used: false });
  const old = tab('old', { openedBy: 'user', lastActivityAt: 1 });
  // Its activity at 6 is later than the hand-overs at 4 and 5, which makes it a window. The old
  // tab's, at 1, is earlier than both.
  const window = tab('window', { openedBy: 'user', lastActivityAt: 6 });
  const pages = [handedOver('first', 4), { ...handedOver('page', 5), lastActivityAt: 3 }, old];
  const fronts = (...steps: Step[]) => {
    const { front, handed } = after(...steps);
    return [front?.id, handed?.id];
  };
  // Handed pages and their windows show whether or not the chat has used the browser, so both must
  // give the same.
  for (const chat of [rests, other]) {
    const there = [chat, shows(...pages), (state: PaneState) => picked(state, 'page')];
    expect(fronts(...there)).toEqual(['page', 'page']);
    const signsIn = [...there, shows(...pages, window)];
    expect(fronts(...signsIn)).toEqual(['window', 'page']);
    expect(fronts(...signsIn, shows(...pages, window, handedOver('next', 7)))).toEqual(['window', 'page']);
    expect(fronts(...signsIn, shows(...pages))).toEqual(['page', 'page']);
    expect(fronts(...signsIn, (state) => picked(state, 'window'), shows(...pages))).toEqual(['page', 'page']);
    expect(after(...signsIn, shows(...pages)).tabs.map(({ id }) => id)).not.toContain('window');
    const [, page] = pages;
    const done = (state: PaneState) => (page ? givenBack(state, page) : state);
    // Giving the page back empties the list of windows too, so the page that still asks comes to
    // the front.
    expect(fronts(...signsIn, done)).toEqual(['first', 'first']);
  }
  // Where nobody has seen the page before.
  expect(fronts(other, shows(...pages, window))).toEqual(['window', 'page']);
});

test('what was given back stays so, whatever views say that are on their way', () => {
  const asked = after(shows(handedOver('old', 1)));
  const [old] = asked.tabs;
  const back = old ? givenBack(asked, old) : asked;
  // The second state has seen the same hand-over again, and its key in returned blanks it. One
  // made at 2 has another key and asks anew.
  for (const state of [back, shows(handedOver('old', 1))(back)]) {
    expect(state.tabs).toMatchObject([{ id: 'old', handoff: null }]);
  }
  expect(shows(handedOver('old', 2))(back).front?.handoff?.at).toBe(2);
});

test('a tab that the assistant took over is its own until the next view', () => {
  const taken = takenOver(after(shows(), shows(tab('a'))), 'a');
  expect(taken.front?.busy).toBe(true);
  // Taking over marks the known tab and leaves the view alone, so a copy of that view says again
  // that the tab isn't busy.
  expect(seen(taken, { ...taken.view }).front?.busy).toBe(false);
});
