// The assistant's browser for the gallery, in whatever state.

import type { KnownTab } from '@ruvo/client/remote-browser/tabs';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import type { BrowserView } from '@ruvo/protocol/computers/remote-browser';
import { createStore } from 'zustand/vanilla';
import { newChatState } from '#/features/chat/engine/chat-state';
import { type BrowserPane, createBrowserPane } from '#/features/remote-browser/pane/browser-pane';
import { beginAccount } from '#/state/account/account-signal';

/**
 * The canvas, the pointer and the reported pictures share this size, so the pointer's x 240, y 684
 * falls on the painted button, which spans 64 to 424 and 640 to 728.
 */
const PAGE = { w: 1280, h: 800 };

/** A web page as a JPEG. */
function picture(): string {
  // The size is set before anything is drawn, as resizing a canvas clears it.
  const pen = Object.assign(document.createElement('canvas'), { width: PAGE.w, height: PAGE.h }).getContext(
    '2d',
  );
  if (!pen) return '';
  const fill = (color: string, ...box: [x: number, y: number, width: number, height: number]) => {
    pen.fillStyle = color;
    pen.fillRect(...box);
  };
  // The y is the baseline of the text, not its top.
  const write = (text: string, color: string, size: number, y: number) => {
    Object.assign(pen, { fillStyle: color, font: `${size}px sans-serif` });
    pen.fillText(text, 64, y);
  };
  // The background must come first, since later shapes cover earlier ones.
  fill('#fffaf2', 0, 0, PAGE.w, PAGE.h);
  fill('#0b5d4b', 0, 0, PAGE.w, 120);
  write('Café Olímpia', '#ffffff', 48, 78);
  write('Table for four, Friday at 19:30', '#2b2118', 56, 240);
  fill('#f0d6ad', 64, 300, 1152, 280);
  fill('#0b5d4b', 64, 640, 360, 88);
  // Text starts at x 64, which is also the button's left edge; the leading spaces move the label
  // inwards.
  write('   Book the table', '#ffffff', 36, 696);
  // Keeps only the base64 after the comma of the data URL.
  return pen.canvas.toDataURL('image/jpeg').split(',')[1] ?? '';
}

export interface SampleBrowser {
  tabs?: Partial<KnownTab>[];
  streaming?: boolean;
  /** The assistant's pointer is there. */
  pointer?: boolean;
  /**
   * On unless set to false; then the tabs are known but no picture arrives.
   */
  pictures?: boolean;
  /** The first tab was closed meanwhile. */
  closes?: boolean;
}

export function samplePane({
  tabs = [],
  streaming = false,
  closes,
  pictures = true,
  ...more
}: SampleBrowser) {
  beginAccount();
  const pane = createBrowserPane(createStore(newChatState));
  // One moment for tabs, pointer and pictures.
  const at = Date.now();
  const view: BrowserView = {
    version: 1,
    state: 'ready',
    epoch: 'sample',
    seq: 1,
    tabs: tabs.map((tab, n) => ({
      id: `tab ${n}`,
      title: 'Café Olímpia',
      url: 'https://cafe-olimpia.example/tables?people=4',
      active: n === 0,
      loading: false,
      busy: false,
      openedBy: 'agent',
      handoff: null,
      lastActivityAt: at,
      ...tab,
    })),
    pointer: more.pointer
      ? { tab: 'tab 0', x: 240, y: 684, ...PAGE, kind: 'move', seq: 1, at, source: 'agent' }
      : null,
    pointerEvents: [],
  };
  pane.work({ streaming: false, browsing: false, used: true });
  // The chat was there before the tabs.
  pane.see({ ...view, seq: 0, tabs: [], pointer: null });
  // The views go in with rising seq: 0 without tabs, 1 with them, 2 if the first tab closes.
  pane.see(view);
  pane.work({ streaming, browsing: streaming, used: true });
  // By default only the first tab is active, so after this none is, unless the sample says so.
  if (closes) pane.see({ ...view, seq: 2, tabs: view.tabs.slice(1) });
  // Goes by the ids in the view, so a tab with an id of its own gets its picture too.
  if (pictures) for (const { id } of view.tabs) pane.hear({ tab: id, id: 1, ...PAGE, at, data: picture() });
  return pane satisfies BrowserPane;
}

/**
 * Shared by all steps of the module, which gives each its own id: "browsing 1", then "browsing 2".
 */
let calls = 0;

/** A step of the assistant's browser. */
export const browserStep = (
  name: string,
  args: Record<string, unknown>,
  { image, ...more }: Partial<ToolStep> & { image?: string } = {},
): ToolStep => ({
  id: `browsing ${++calls}`,
  name,
  args,
  preview: null,
  status: 'done',
  startedAt: 0,
  endedAt: 1400,
  textOffset: 0,
  ...(image && {
    result: {
      json: { url: 'https://cafe-olimpia.example/tables?people=4', title: 'Café Olímpia' },
      images: [image],
    },
  }),
  ...more,
});
