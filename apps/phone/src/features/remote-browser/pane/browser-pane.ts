// The assistant's browser as a chat shows it: what its user sees, and does there. It knows no screen, since several may show
// the same chat.

import { isRefusal, isUnclear, OstrelApiError, transient } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { hasDelegation } from '@ruvo/client/helper-teams/assign-runs';
import { AUTO_CLOSE_MS, handoffKey, type KnownTab, userCanDrive } from '@ruvo/client/remote-browser/tabs';
import { DONE_WITH_PAGE } from '@ruvo/protocol/computers/done-with-page';
import {
  BROWSER_BUSY_CODE,
  type BrowserFrame,
  type BrowserView,
  mergeBrowserFrame,
} from '@ruvo/protocol/computers/remote-browser';
import { createStore } from 'zustand/vanilla';
import { notice } from '#/design/overlays/dialog';
import type { OpenChat } from '#/features/chat/chat-slots';
import { chatEngine } from '#/features/chat/engine/open-chats';
import { hasLiveBrowser } from '#/features/remote-browser/browser-rules';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { getState } from '#/state/account/account-store';
import { failureText } from '#/state/connection/friendly';
import { isOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { UNSURE } from '#/state/connection/sure';
import { refreshHandedPages } from '#/state/lifecycle/account-loads';
import { createHearing } from './hearing';
import { createInputQueue, type InputQueue } from './input-queue';
import { chatAtWork, chatOfPage, noteAtWork } from './page-chats';
import * as steps from './pane-state';
import { newPane, type PaneState } from './pane-state';
import { createPressSight } from './press-sight';

export type BrowserPane = ReturnType<typeof createBrowserPane>;

/** Whoever types doesn't wait for longer. */
const ANSWER_MS = 10_000;
/** The next page that waits comes with its button in the same place. Who presses that sooner means the page before. */
const SEEN_MS = 500;

export function createBrowserPane(chat: OpenChat['view']) {
  const account = accountSignal();
  const state = createStore<PaneState>(() => newPane());
  /** The latest picture of each tab. They are large and many, so only who draws them hears of them. */
  const frames = createStore<ReadonlyMap<string, BrowserFrame>>(() => new Map());
  const queues = new Map<string, InputQueue>();
  /** The hand-overs that are being given back, and those of which nobody knows whether they were. */
  const returning = createStore<ReadonlySet<string>>(() => new Set());
  const doubtful = new Map<string, KnownTab>();
  /** The replay, and the step with which it begins. */
  const replay = createStore<{ open: boolean; stepId: string | null }>(() => ({ open: false, stepId: null }));
  const hearing = createHearing();
  const sight = createPressSight({ state, frames, look });
  let returnedAt = Number.NEGATIVE_INFINITY;
  let cancelLeaving = () => {};
  let isTelling = false;

  const change = (step: (before: PaneState) => PaneState) => {
    const before = state.getState();
    const now = step(before);
    if (now === before) return;
    state.setState(now, true);
    if (now.leaving === before.leaving) return;
    cancelLeaving();
    if (now.leaving) cancelLeaving = clock.after(AUTO_CLOSE_MS, () => change(steps.left));
  };

  const drivable = () =>
    new Set(
      state
        .getState()
        .known.filter(userCanDrive)
        .map(({ id }) => id),
    );

  function see(view: BrowserView) {
    if (account.aborted) return;
    const before = drivable();
    const { front } = state.getState();
    change((pane) => steps.seen(pane, view));
    const next = state.getState().front;
    if (front && next && next.id !== front.id) {
      inputsOf(next.id).hold(sight.ofPage(next.id));
      // Who pressed twice for want of a sign wants one window.
      inputsOf(front.id).dropPresses();
    }
    const { sessionId } = chat.getState();
    if (sessionId && state.getState().browsing) noteAtWork(sessionId, view.tabs);
    const now = drivable();
    for (const [id, queue] of queues) if (before.has(id) && !now.has(id)) queue.drop();
    // One that was closed or given back on another device still stands in the inbox.
    const asking = new Set(view.tabs.filter(({ handoff }) => handoff).map(handoffKey));
    if (getState().handedPages.some((page) => !asking.has(handoffKey(page)))) void refreshHandedPages();
    const { known } = state.getState();
    for (const [key, page] of doubtful) {
      if (known.some((tab) => handoffKey(tab) === key)) continue;
      doubtful.delete(key);
      sayDone(page);
    }
  }

  /** In the chat that asked for it, whatever the screen shows by now. */
  function sayDone(tab: KnownTab) {
    const { sessionId: own, turns } = chat.getState();
    const mayHaveAsked = state.getState().used || turns.some(hasDelegation);
    const sessionId = chatAtWork(tab) ?? (mayHaveAsked ? own : (chatOfPage(tab) ?? own));
    if (!sessionId) return;
    const { view, actions } = chatEngine(sessionId);
    if (!view.getState().waiting.some(({ text }) => text === DONE_WITH_PAGE))
      void actions.send(DONE_WITH_PAGE);
  }

  /** One failure at a time: others that came with it say nothing new. */
  function tell(error: unknown) {
    if (isTelling || account.aborted) return;
    isTelling = true;
    void notice('Browser', failureText(error)).then(() => {
      isTelling = false;
    });
  }

  function inputsOf(tabId: string): InputQueue {
    const known = queues.get(tabId);
    if (known) return known;
    const queue = createInputQueue(
      (input) => {
        // A phone's signals don't know `throwIfAborted`.
        if (account.aborted) throw new Error('Nobody is signed in.');
        hearing.listen();
        const mayArrive = isOnline();
        return withTimeLimit(clock, ANSWER_MS, () => ostrel.browserInput(input)).catch((error) => {
          // Who is told to try again would pay twice.
          throw mayArrive && isUnclear(error) ? new Error(UNSURE) : error;
        });
      },
      (error) => {
        if (account.aborted) return;
        if (error instanceof OstrelApiError && error.code === BROWSER_BUSY_CODE) {
          change((before) => steps.takenOver(before, tabId));
          void look();
        } else tell(error);
      },
      (answer, onShown) => sight.ofPress(tabId, answer, onShown),
    );
    queues.set(tabId, queue);
    return queue;
  }

  function look() {
    return ostrel.browserView().then(see, () => {});
  }

  return {
    state,
    frames,
    returning,
    replay,
    hearing,
    see,
    look,
    work: (now: steps.ChatWork) => change((before) => steps.worked(before, now)),

    hear(frame: BrowserFrame) {
      const all = frames.getState();
      const held = all.get(frame.tab);
      if (account.aborted || mergeBrowserFrame(held, frame) === held) return;
      frames.setState(new Map(all).set(frame.tab, frame), true);
    },

    /** Shows the browser itself while there is one, and otherwise what was done in it. */
    show(stepId: string | null = null) {
      const { open, tabs, browsing, used } = state.getState();
      // A page that waits may be another chat's, which tells nothing of a step here.
      const isAbout = used || stepId === null;
      if (isAbout && hasLiveBrowser(open, tabs.length, browsing)) change(steps.opened);
      else replay.setState({ open: true, stepId });
    },
    close: () => change(steps.closed),
    pick: (id: string) => change((before) => steps.picked(before, id)),

    /** Also closes the page, unless the assistant is at work in it. */
    dismiss(tab: KnownTab) {
      change((before) => steps.dismissed(before, tab.id));
      if (!userCanDrive(tab)) return;
      ostrel
        .closeBrowserTab(tab.id)
        .catch((error) => {
          // Otherwise it was closed already.
          if (!isRefusal(error, 404)) tell(error);
        })
        .then(() => (tab.handoff ? refreshHandedPages() : undefined));
    },

    /** The user is done with a page that was handed to them. */
    async giveBack(tab: KnownTab) {
      const key = handoffKey(tab);
      if (!tab.handoff || returning.getState().has(key) || clock.elapsed() - returnedAt < SEEN_MS) return;
      returning.setState((keys) => new Set([...keys, key]), true);
      try {
        // The assistant must not find half of what was typed, also into a window of that page.
        const arrived = await Promise.all([...queues.values()].map((queue) => queue.settled()));
        if (arrived.includes(false)) return;
        await release(tab, key);
        if (account.aborted) return;
        doubtful.delete(key);
        returnedAt = clock.elapsed();
        inputsOf(tab.id).drop();
        change((before) => steps.givenBack(before, tab));
        sayDone(tab);
        void refreshHandedPages();
      } catch (error) {
        tell(error);
      } finally {
        returning.setState((keys) => new Set([...keys].filter((one) => one !== key)), true);
      }
    },

    inputsOf,
  };

  async function release(tab: KnownTab, key: string) {
    try {
      await withTimeLimit(clock, ANSWER_MS, () => ostrel.releaseBrowserTab(tab.id));
    } catch (error) {
      // It was closed on another device.
      if (isRefusal(error, 404)) return;
      // Perhaps only the answer got lost.
      if (!transient(error)) throw error;
      const view = await withTimeLimit(clock, ANSWER_MS, () => ostrel.browserView()).catch(() => null);
      if (view && !view.tabs.some((one) => handoffKey(one) === key)) return;
      if (!view) doubtful.set(key, tab);
      throw error;
    }
  }
}

const panes = new WeakMap<OpenChat['view'], BrowserPane>();

export function paneOf({ view }: OpenChat): BrowserPane {
  const known = panes.get(view);
  if (known) return known;
  const pane = createBrowserPane(view);
  panes.set(view, pane);
  return pane;
}
