// What one chat shows of the assistant's browser, and the steps from one state to the next.

import {
  dockOpen,
  handoffKey,
  type KnownTab,
  mergeClosed,
  needsAttention,
  type PaneMode,
  pickActive,
  userCanDrive,
  visibleTabs,
} from '@ruvo/client/remote-browser/tabs';
import { sameOr } from '@ruvo/client/transcript/same-or';
import {
  type BrowserTab,
  type BrowserView,
  EMPTY_BROWSER_VIEW,
  mergeBrowserView,
} from '@ruvo/protocol/computers/remote-browser';
import { shallow } from 'zustand/vanilla/shallow';

export interface PaneState {
  view: BrowserView;
  /** The chat's run goes on. */
  streaming: boolean;
  /** The run is using the browser right now. */
  browsing: boolean;
  /** The chat has ever used it. Otherwise its tabs are another chat's, or a helper's. */
  used: boolean;

  mode: PaneMode;
  picked: string | null;
  dismissed: ReadonlySet<string>;
  /** The hand-overs that have come to the front already. */
  announced: ReadonlySet<string>;
  /** Those that were given back here. The server's views may say so later. */
  returned: ReadonlySet<string>;
  /** Tabs that have nothing to do with the chat: they were there before it. Null until that is known. */
  others: ReadonlySet<string> | null;
  /** Every tab that was seen, also those that are closed by now. */
  known: readonly KnownTab[];
  /** The windows that the user has opened in a page that was handed over, the latest last. */
  windows: readonly string[];

  /** The tabs to show, in their order. */
  tabs: readonly KnownTab[];
  front: KnownTab | null;
  /** The page that was handed over: the one in front, or the one behind its window. */
  handed: KnownTab | null;
  /** There is nothing to show any more, and the pane is about to close. */
  leaving: boolean;
  open: boolean;
}

const NONE: ReadonlySet<string> = new Set();

export const newPane = (): PaneState => ({
  view: EMPTY_BROWSER_VIEW,
  streaming: false,
  browsing: false,
  used: false,
  mode: 'auto',
  picked: null,
  dismissed: NONE,
  announced: NONE,
  returned: NONE,
  others: null,
  known: [],
  windows: [],
  tabs: [],
  front: null,
  handed: null,
  leaving: false,
  open: false,
});

export function seen(state: PaneState, incoming: BrowserView): PaneState {
  const view = mergeBrowserView(state.view, incoming);
  if (view === state.view) return state;
  const tabs = view.tabs.map((tab) =>
    state.returned.has(handoffKey(tab)) ? { ...tab, handoff: null } : tab,
  );
  // Most views only tell of the assistant's pointer.
  const known = sameOr(state.known, mergeClosed(state.known, tabs));
  const opened = tabs.filter((tab) => isWindow(tab, tabs) && !state.known.some(({ id }) => id === tab.id));
  if (opened.length === 0) return settled(state, { view, known });
  const windows = [...state.windows, ...opened.map(({ id }) => id)];
  return settled(state, { view, known, windows, picked: null });
}

/** Such as that of “Sign in with Google”. What was opened before any of the pages was handed over is none. */
const isWindow = ({ openedBy, busy, lastActivityAt }: BrowserTab, tabs: readonly BrowserTab[]) =>
  openedBy === 'user' && !busy && tabs.some(({ handoff }) => handoff && handoff.at <= lastActivityAt);

export type ChatWork = Pick<PaneState, 'streaming' | 'browsing' | 'used'>;
export const worked = (state: PaneState, work: ChatWork) => settled(state, work);

export const opened = (state: PaneState) => settled(state, { mode: 'open', picked: null });
export const closed = (state: PaneState) => settled(state, { mode: 'closed' });
export const picked = (state: PaneState, id: string) => settled(state, { picked: id });
export const dismissed = (state: PaneState, id: string) =>
  settled(state, { dismissed: withKeys(state.dismissed, [id]) });

/** The pane has shown for long enough that nothing is left. */
export const left = (state: PaneState) =>
  settled(state, { leaving: false, mode: state.mode === 'open' ? 'auto' : state.mode });

/** The user is done with a page: from now on it belongs to the chat. */
export function givenBack(state: PaneState, tab: KnownTab): PaneState {
  const { others, known, returned } = state;
  return settled(state, {
    returned: withKeys(returned, [handoffKey(tab)]),
    windows: [],
    others: others && withoutKeys(others, [tab.id]),
    known: known.map((one) => (one.id === tab.id ? { ...one, handoff: null } : one)),
  });
}

/** The server has refused input: the assistant took the tab over, and the view that says so is on its way. */
export const takenOver = (state: PaneState, id: string): PaneState =>
  settled(state, {
    known: state.known.map((tab) => (tab.id === id ? { ...tab, busy: true, handoff: null } : tab)),
  });

const withKeys = (keys: ReadonlySet<string>, more: readonly string[]): ReadonlySet<string> =>
  new Set([...keys, ...more]);
const withoutKeys = (keys: ReadonlySet<string>, fewer: readonly string[]): ReadonlySet<string> =>
  new Set([...keys].filter((key) => !fewer.includes(key)));

/** Everything that follows from a change. */
function settled(before: PaneState, changes: Partial<PaneState>): PaneState {
  const state = { ...before, ...changes };
  state.others = othersIn(state);
  // Who took a tab away hears all the same when the assistant needs them there again.
  const again = needsAttention(state.known, state.announced).filter((id) => state.dismissed.has(id));
  if (again.length > 0) state.dismissed = withoutKeys(state.dismissed, again);
  const visible = visibleTabs(state.known, state.dismissed);
  const windows = stillOpen(state.windows, visible);
  // Who was in one that has closed is back where they had opened it.
  if (before.windows.some((id) => id === state.picked && !windows.includes(id))) state.picked = null;
  state.windows = windows;
  const tabs = visible.filter(
    ({ id, busy, handoff, closed, openedBy }) =>
      handoff ||
      windows.includes(id) ||
      // What the assistant had open can be looked at again. A window of the user's own is over once it closes.
      (state.used && (busy || !state.others?.has(id)) && !(closed && openedBy === 'user')),
  );
  state.tabs = shallow(before.tabs, tabs) ? before.tabs : tabs;

  if (needsAttention(state.tabs, state.announced).length > 0) {
    state.announced = withKeys(state.announced, state.tabs.filter(({ handoff }) => handoff).map(handoffKey));
    state.picked = null;
    if (state.mode === 'closed') state.mode = 'auto';
  }
  // Whoever was given a page stays there until they are done: the next letter must not go into another one.
  const asking = state.tabs.filter(({ handoff }) => handoff);
  const atWork = asking.find(({ id }) => id === before.handed?.id);
  state.front = pickActive(state.tabs, state.picked ?? windows.at(-1) ?? atWork?.id ?? null);
  const isBehind = windows.some((id) => id === state.front?.id);
  state.handed = (isBehind ? (atWork ?? asking.at(-1)) : asking.find((tab) => tab === state.front)) ?? null;

  if (hasContent(state)) state.leaving = false;
  else if (hasContent(before)) state.leaving = true;
  state.open =
    dockOpen(state.mode, state.tabs.length, state.browsing) || (state.mode !== 'closed' && state.leaving);
  return state;
}

/** As long as a page waits for the user, and they can do something there. */
const stillOpen = (windows: readonly string[], tabs: readonly KnownTab[]) =>
  windows.filter(
    (window) =>
      tabs.some(({ handoff }) => handoff) && tabs.some((tab) => tab.id === window && userCanDrive(tab)),
  );

const hasContent = ({ tabs, browsing }: PaneState) => tabs.length > 0 || browsing;

/** They are counted when the chat is first seen at rest. A tab in which its run works isn't one of them after all. */
function othersIn({ others, view, streaming }: PaneState): PaneState['others'] {
  const ids = (tabs: BrowserView['tabs']) => tabs.map(({ id }) => id);
  if (!others) return streaming || view === EMPTY_BROWSER_VIEW ? null : new Set(ids(view.tabs));
  if (!streaming) return others;
  const used = ids(view.tabs.filter(({ busy, handoff }) => busy || handoff)).filter((id) => others.has(id));
  return used.length > 0 ? withoutKeys(others, used) : others;
}
