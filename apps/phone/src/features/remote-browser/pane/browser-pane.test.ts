/*
 * Tests the pane that stands between a chat and its remote browser, with the server calls, the
 * dialog and the chat engine replaced by mocks. Most tests start from a pane that has seen a tab
 * handed to its user, then feed it further views through `see` or give the page back, and look at
 * what was sent to the chat, told in a notice or kept in the store. Accounts and the app's store
 * are shared between tests, so the account is begun anew before each one.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import type { BrowserTab, BrowserView } from '@ruvo/protocol/computers/remote-browser';
import { EMPTY_BROWSER_VIEW } from '@ruvo/protocol/computers/remote-browser';
import { beforeEach, expect, test, vi } from 'vitest';
import { createStore } from 'zustand/vanilla';
import { newChatState } from '#/features/chat/engine/chat-state';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { createBrowserPane } from './browser-pane';
import type { ChatWork } from './pane-state';

/**
 * `vi.mock` is moved above the imports, so what its factories use has to be hoisted as well.
 * `send` gets the chat's id first, which lets a test see who was told.
 */
const { notice, send } = vi.hoisted(() => ({ notice: vi.fn(async () => {}), send: vi.fn() }));
vi.mock('#/design/overlays/dialog', () => ({ notice }));
vi.mock('#/features/chat/engine/open-chats', () => ({
  chatEngine: (id: string) => ({
    view: { getState: newChatState },
    actions: { send: (text: string) => send(id, text) },
  }),
}));

/**
 * Three ways to fail: no answer at all, which leaves open whether the request arrived, a refusal,
 * and a tab that no longer exists.
 */
const lost = new TypeError('Network request failed');
const refused = new OstrelApiError(403, 'forbidden', 'This page is not yours.');
const gone = new OstrelApiError(404, 'not_found', 'There is no such tab.');

const tab: BrowserTab = {
  id: 'a',
  title: 'Sign in',
  url: 'https://a.example/',
  active: true,
  loading: false,
  busy: false,
  openedBy: 'agent',
  handoff: { message: 'Sign in', at: 1 },
  lastActivityAt: 1,
};
const asking: BrowserView = { ...EMPTY_BROWSER_VIEW, epoch: 'e', seq: 1, tabs: [tab] };
/**
 * The same tab one step later in the same epoch, with nothing asked of its user any more.
 */
const released: BrowserView = { ...asking, seq: 2, tabs: [{ ...tab, handoff: null }] };

beforeEach(() => {
  vi.clearAllMocks();
  // The last test leaves the account ended, and the pane does nothing without one.
  endAccount();
  beginAccount();
});

function paneThatAsks() {
  const pane = createBrowserPane(createStore(() => ({ ...newChatState(), sessionId: 'chat' })));
  pane.work({ streaming: false, browsing: false, used: true });
  pane.see(asking);
  return pane;
}

test('a page that is pressed back twice is given back once, and the next one isn’t', async () => {
  const release = vi.spyOn(ostrel, 'releaseBrowserTab').mockResolvedValue(null);
  const pane = paneThatAsks();
  // The second call starts while the first still waits for its answer.
  await Promise.all([pane.giveBack(tab), pane.giveBack(tab)]);
  // This id is in no view that the pane has seen, so nothing is released for it.
  await pane.giveBack({ ...tab, id: 'next' });
  expect(release).toHaveBeenCalledOnce();
  expect(send.mock.calls).toEqual([['chat', 'Done with the page.']]);
});

// The columns are the other chats known to the account, whether this chat used the browser before,
// and the chat that gets the message.
test.each<[string, SessionRow[], boolean, string]>([
  ['tells the one that asked for it', [], false, 'asks'],
  ['does so also where the browser was used before', [], true, 'asks'],
  [
    'tells that one if both were at work',
    [{ id: 'other', title: null, run_state: 'running' }],
    true,
    'other',
  ],
])('who gives a page back in another chat %s', async (_, sessions, used, told) => {
  vi.spyOn(ostrel, 'releaseBrowserTab').mockResolvedValue(null);
  setState({ sessions });
  const paneIn = (sessionId: string, work: ChatWork) => {
    const pane = createBrowserPane(createStore(() => ({ ...newChatState(), sessionId })));
    pane.work(work);
    return pane;
  };
  const asks = paneIn('asks', { streaming: true, browsing: true, used: true });
  const other = paneIn('other', { streaming: false, browsing: false, used });
  // This chat was at work in the page when it was handed over. The second chat sees the handoff
  // too, and it is there that the page is given back.
  asks.see({ ...asking, tabs: [{ ...tab, busy: true, handoff: null }] });
  other.see(asking);
  await other.giveBack(tab);
  expect(send.mock.calls).toEqual([[told, 'Done with the page.']]);
});

test('the assistant gets the page after all that was typed, and not without it', async () => {
  const done: string[] = [];
  const input = vi.spyOn(ostrel, 'browserInput').mockImplementation(async (sent) => {
    // Each input takes a moment longer than the call itself, so a release that didn't wait for the
    // queue would come out ahead of it.
    await Promise.resolve();
    done.push('text' in sent ? sent.text : sent.type);
  });
  vi.spyOn(ostrel, 'releaseBrowserTab').mockImplementation(async () => void done.push('released'));
  const pane = paneThatAsks();
  const queue = pane.inputsOf('a');
  const type = () => {
    for (const text of ['sun', 'flower']) queue.add({ tab: 'a', type: 'text', text });
    queue.add({ tab: 'a', type: 'key', key: 'Enter' });
  };
  // Only "sun" fails, yet "flower" and Enter aren't sent after it, nor is the page released: half
  // a password followed by Enter would be worse than none.
  input.mockRejectedValueOnce(lost);
  type();
  await pane.giveBack(tab);
  expect([done, notice.mock.calls.length]).toEqual([[], 1]);
  type();
  await pane.giveBack(tab);
  expect(done).toEqual(['sun', 'flower', 'key', 'released']);
});

test('nobody is told to press again what may have been pressed, and one window opens for two presses', async () => {
  vi.spyOn(ostrel, 'browserInput').mockRejectedValueOnce(lost);
  const window: BrowserTab = { ...tab, id: 'b', active: false, openedBy: 'user', handoff: null };
  const pane = paneThatAsks();
  const queue = pane.inputsOf('a');
  const press = { tab: 'a', type: 'click', button: 'left', x: 1, y: 1, w: 9, h: 9 } as const;
  queue.add(press);
  await vi.waitFor(() =>
    expect(notice).toHaveBeenCalledWith('Browser', 'No answer yet. This may have gone through.'),
  );
  queue.add(press);
  // The press without an answer still counts, since it may have reached the page.
  expect(queue.clicks.getState()).toHaveLength(2);
  // One new tab opened by the user accounts for one press, so the other stays.
  pane.see({ ...asking, seq: 2, tabs: [tab, window] });
  expect(queue.clicks.getState()).toHaveLength(1);
});

test('a tab that was taken away comes back when it is handed over again', () => {
  vi.spyOn(ostrel, 'closeBrowserTab').mockResolvedValue(null);
  const pane = paneThatAsks();
  pane.dismiss(tab);
  // The handoff is still the one from time 1, so the tab stays away. Only the later time makes it
  // a new one.
  pane.see({ ...asking, seq: 2 });
  expect(pane.state.getState().tabs).toEqual([]);
  const again = { ...tab, handoff: { message: 'Sign in', at: 2 } };
  pane.see({ ...asking, seq: 3, tabs: [again] });
  expect(pane.state.getState()).toMatchObject({ front: again, open: true });
});

test('a page that another device has closed leaves the inbox', async () => {
  setState({ handedPages: [tab] });
  vi.spyOn(ostrel, 'browserView').mockResolvedValue(released);
  const pane = paneThatAsks();
  // A page that still asks is no reason to fetch the view again.
  expect(ostrel.browserView).not.toHaveBeenCalled();
  pane.see(released);
  await vi.waitFor(() => expect(getState().handedPages).toEqual([]));
});

test('a short visit of the assistant ends what was being typed', () => {
  vi.spyOn(ostrel, 'browserInput').mockReturnValue(new Promise(() => {}));
  const pane = paneThatAsks();
  const { losses } = pane.inputsOf('a');
  // Nothing was typed here, so the loss comes from this view alone. It is a count and not a flag:
  // the tab is free again in the next view, and a field can still tell that something happened in
  // between.
  pane.see({ ...asking, seq: 2, tabs: [{ ...tab, busy: true, handoff: null }] });
  pane.see({ ...released, seq: 3 });
  expect(losses.getState()).toBe(1);
});

// After a lost answer the view decides: if the handoff is gone from it, the release went through
// and the chat is told; if it is still there, the user is. A missing tab counts as given back,
// even though the view still shows it.
test.each([
  ['a refusal is told', refused, asking, true, 0],
  ['a page that was closed elsewhere is done with', gone, asking, false, 1],
  ['an answer that got lost is no failure', lost, released, false, 1],
  ['a request that got lost is one', lost, asking, true, 0],
])('%s', async (_, failure, view, isTold, messages) => {
  vi.spyOn(ostrel, 'releaseBrowserTab').mockRejectedValue(failure);
  vi.spyOn(ostrel, 'browserView').mockResolvedValue(view);
  await paneThatAsks().giveBack(tab);
  expect(notice).toHaveBeenCalledTimes(isTold ? 1 : 0);
  expect(send).toHaveBeenCalledTimes(messages);
});

test('the assistant goes on when the server can be heard again, and has the page', async () => {
  vi.spyOn(ostrel, 'releaseBrowserTab').mockRejectedValue(lost);
  // With this lost too, nobody can tell yet whether the page was released.
  vi.spyOn(ostrel, 'browserView').mockRejectedValue(lost);
  const pane = paneThatAsks();
  await pane.giveBack(tab);
  // The page still asks, so the message has to wait.
  pane.see({ ...asking });
  expect(send).not.toHaveBeenCalled();
  pane.see(released);
  // A further view without the handoff must not send the message a second time.
  pane.see({ ...released, seq: 3 });
  expect(send).toHaveBeenCalledOnce();
});

test('a sign-out ends it all', async () => {
  vi.spyOn(ostrel, 'releaseBrowserTab').mockResolvedValue(null);
  const input = vi.spyOn(ostrel, 'browserInput').mockResolvedValue(null);
  const pane = paneThatAsks();
  const done = pane.giveBack(tab);
  // The release is under way by now, and its answer comes only after the sign-out.
  endAccount();
  await done;
  pane.inputsOf('a').add({ tab: 'a', type: 'text', text: 'secret' });
  pane.see(released);
  // Gives work that was put off to a microtask the chance to run, so that a late call would be
  // counted.
  await Promise.resolve();
  expect([send, notice, input].map(({ mock }) => mock.calls.length)).toEqual([0, 0, 0]);
  // The last view had no handoff. That one is still here shows that the view wasn't taken in.
  expect(pane.state.getState().front?.handoff).not.toBeNull();
});
