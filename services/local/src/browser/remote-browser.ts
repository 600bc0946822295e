// The browser that the assistant of an account has for itself: its tabs, its pointer, and who is driving.

import { randomUUID } from 'node:crypto';
import {
  BROWSER_BUSY_CODE,
  BROWSER_MAX_POINTER_EVENTS,
  type BrowserFrame,
  type BrowserInput,
  type BrowserPointer,
  type BrowserTab,
  type BrowserView,
  type FramePoint,
} from '@ruvo/protocol/computers/remote-browser';
import { ownState } from '../own-state';
import { notFound, Refusal } from '../refusal';
import type { Account } from '../world';
import { LibraryPage, VIEWPORT } from './library-page';

/** A tab, and what is in it. */
export class Tab {
  readonly id = randomUUID();
  readonly page: LibraryPage;
  loading = false;
  /** The assistant is at work in it. */
  busy = false;
  handoff: BrowserTab['handoff'] = null;
  lastActivityAt = Date.now();

  /** `opener`: the one in which the user has opened it. The assistant opens the others. */
  constructor(
    browser: RemoteBrowser,
    readonly opener?: Tab,
  ) {
    const open = (url: string) => browser.openTab(this).page.open(url);
    this.page = new LibraryPage({ open, close: () => browser.closeTab(this) }, opener?.page);
  }
}

export class RemoteBrowser {
  readonly #epoch = randomUUID();
  #seq = 0;
  #frames = 0;
  #pointerEvents: BrowserPointer[] = [];
  readonly tabs: Tab[] = [];

  get view(): BrowserView {
    const last = this.tabs.at(-1);
    return {
      version: 1,
      state: last ? 'ready' : 'none',
      epoch: this.#epoch,
      seq: this.#seq,
      tabs: this.tabs.map((tab) => ({
        id: tab.id,
        title: tab.page.title,
        url: tab.page.url,
        active: tab === last,
        loading: tab.loading,
        busy: tab.busy,
        openedBy: tab.opener ? 'user' : 'agent',
        handoff: tab.handoff,
        lastActivityAt: tab.lastActivityAt,
      })),
      pointer: this.#pointerEvents.at(-1) ?? null,
      pointerEvents: this.#pointerEvents,
    };
  }

  openTab(opener?: Tab): Tab {
    const tab = new Tab(this, opener);
    this.tabs.push(tab);
    this.change(tab, {});
    return tab;
  }

  closeTab(tab: Tab) {
    this.tabs.splice(this.tabs.indexOf(tab), 1);
    this.#pointerEvents = this.#pointerEvents.filter((event) => event.tab !== tab.id);
    this.#seq++;
  }

  change(tab: Tab, changes: Partial<Pick<Tab, 'loading' | 'busy' | 'handoff'>>) {
    Object.assign(tab, changes, { lastActivityAt: Date.now() });
    this.#seq++;
  }

  /** The assistant's pointer moves, or presses. */
  point(tab: Tab, kind: BrowserPointer['kind'], place: FramePoint) {
    const seq = (this.#pointerEvents.at(-1)?.seq ?? 0) + 1;
    const event: BrowserPointer = { tab: tab.id, ...place, kind, seq, at: Date.now(), source: 'agent' };
    this.#pointerEvents = [...this.#pointerEvents, event].slice(-BROWSER_MAX_POINTER_EVENTS);
    this.#seq++;
  }

  tabNamed(id: string | undefined): Tab {
    const tab = this.tabs.find((candidate) => candidate.id === id);
    if (!tab) throw notFound('tab');
    return tab;
  }

  /** What the user does in a page. */
  take(input: BrowserInput) {
    const tab = this.tabNamed(input.tab);
    if (tab.busy) throw new Refusal(409, BROWSER_BUSY_CODE, 'Ruvo is working in this tab.');
    if (input.type === 'click') tab.page.click(input);
    if (input.type === 'scroll') tab.page.scroll((input.dy / input.h) * VIEWPORT.h);
    if (input.type === 'text') tab.page.type(input.text);
    if (input.type === 'key') tab.page.key(input.key);
    this.change(tab, {});
  }

  /** A picture of each of these tabs that is still there. */
  film(ids: string[]): BrowserFrame[] {
    this.#frames++;
    return this.tabs
      .filter(({ id }) => ids.includes(id))
      .map(({ id, page }) => ({
        tab: id,
        id: this.#frames,
        ...VIEWPORT,
        at: Date.now(),
        data: page.picture,
      }));
  }
}

export const remoteBrowserOf = ownState((_account: Account) => new RemoteBrowser());
