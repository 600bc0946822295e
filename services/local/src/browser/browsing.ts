// How the assistant uses its browser in a reply. Every step is a tool call, and can be watched while it happens.

import { randomUUID } from 'node:crypto';
import type { Reply } from '../reply';
import { type RemoteBrowser, remoteBrowserOf, type Tab } from './remote-browser';

const LOAD_MS = 1400;
const GLIDE_MS = 900;
const PRESS_MS = 500;
const READ_MS = 900;

export class Browsing {
  readonly #browser: RemoteBrowser;

  constructor(private readonly ruvo: Reply) {
    this.#browser = remoteBrowserOf(ruvo.account);
  }

  /** In the tab that is there, or else in a new one. */
  open(url: string) {
    return this.#work('browser_navigate', { url }, async (tab) => {
      this.#browser.change(tab, { loading: true });
      await this.ruvo.pause(LOAD_MS);
      tab.page.open(url);
      this.#browser.change(tab, { loading: false });
    });
  }

  click(name: string) {
    const { page } = this.#tab();
    const place = page.placeOf(name);
    if (!place) throw new Error(`The page has no “${name}”.`);
    const { x, y } = place;
    return this.#work('browser_click', { ref: page.refOf(name), x, y }, async (tab) => {
      this.#browser.point(tab, 'move', place);
      await this.ruvo.pause(GLIDE_MS);
      this.#browser.point(tab, 'down', place);
      await this.ruvo.pause(PRESS_MS);
      this.#browser.point(tab, 'up', place);
      page.click(place);
    });
  }

  /** Returns where the assistant is. */
  async read(): Promise<string> {
    await this.#work('browser_snapshot', {}, () => this.ruvo.pause(READ_MS));
    return this.#tab().page.url;
  }

  /** The user goes on in the page, and says when they are done. */
  async handOver(message: string) {
    await this.ruvo.use('browser_handoff', { message }, async () => {
      this.#browser.change(this.#tab(), { handoff: { message, at: Date.now() } });
      return { ok: true };
    });
  }

  #tab(): Tab {
    return this.#browser.tabs.findLast(({ opener }) => !opener) ?? this.#browser.openTab();
  }

  /** Meanwhile nobody else drives the tab. */
  #work(tool: string, args: Record<string, unknown>, act: (tab: Tab) => Promise<void>) {
    return this.ruvo.use(tool, args, async () => {
      const tab = this.#tab();
      this.#browser.change(tab, { busy: true, handoff: null });
      try {
        await act(tab);
      } finally {
        this.#browser.change(tab, { busy: false, loading: false });
      }
      const { url, title, snapshot, picture } = tab.page;
      const bytes = Uint8Array.from(Buffer.from(picture, 'base64'));
      const file = this.ruvo.keep(bytes, { name: `${randomUUID()}.png`, mime: 'image/png' });
      // After a press the assistant has to look again.
      const read = tool === 'browser_click' ? {} : { snapshot };
      return { ok: true, url, title, ...read, screenshot_path: file.path };
    });
  }
}
