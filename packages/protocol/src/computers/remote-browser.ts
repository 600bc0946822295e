// The browser that the assistant has for itself: its tabs, its pointer and pictures of its pages.

import { z } from 'zod';
import { epochMs, MAX_FRAME_B64, newerPicture, pictureFields, positive } from './picture-frames';

export const BROWSER_MAX_TABS = 32;
export const BROWSER_MAX_POINTER_EVENTS = 32;
export const BROWSER_MAX_FRAME_B64 = MAX_FRAME_B64;
/** The server refuses input to a tab in which the assistant is at work. */
export const BROWSER_BUSY_CODE = 'agent_busy';

const tabId = z.string().min(1).max(128);
const whose = z.enum(['agent', 'user']);

export const BrowserTab = z
  .object({
    id: tabId,
    title: z.string().max(500),
    url: z.string().max(4000),
    active: z.boolean(),
    loading: z.boolean(),
    /** The assistant is at work in it. */
    busy: z.boolean(),
    openedBy: whose,
    /** The assistant has handed it to the user, and says why. */
    handoff: z.object({ message: z.string().max(1000), at: epochMs }).nullable(),
    lastActivityAt: epochMs,
  })
  .refine(({ busy, handoff }) => !busy || !handoff, 'a handed-off tab is never busy');
export type BrowserTab = z.infer<typeof BrowserTab>;

export const BrowserPointer = z
  .object({
    tab: tabId,
    x: z.number().min(0),
    y: z.number().min(0),
    /** Of the page's viewport. */
    w: positive,
    h: positive,
    kind: z.enum(['move', 'down', 'up']),
    seq: z.int().min(1),
    at: epochMs,
    source: whose,
  })
  .refine(({ x, y, w, h }) => x <= w && y <= h, 'pointer outside viewport');
export type BrowserPointer = z.infer<typeof BrowserPointer>;

export const BrowserView = z
  .object({
    version: z.literal(1),
    state: z.enum(['none', 'ready']),
    /** Names a row of views. */
    epoch: z.string().max(64),
    /** Grows within it. */
    seq: z.int().min(0),
    tabs: z.array(BrowserTab).max(BROWSER_MAX_TABS),
    pointer: BrowserPointer.nullable(),
    pointerEvents: z.array(BrowserPointer).max(BROWSER_MAX_POINTER_EVENTS),
  })
  .refine(({ tabs }) => new Set(tabs.map(({ id }) => id)).size === tabs.length, 'duplicate tab ids')
  .refine(({ tabs }) => tabs.filter(({ active }) => active).length <= 1, 'ambiguous active tab');
export type BrowserView = z.infer<typeof BrowserView>;

export const BrowserFrame = z.object({ tab: tabId, ...pictureFields });
export type BrowserFrame = z.infer<typeof BrowserFrame>;

/** Where somebody pressed, in pixels of the picture that they saw. */
export interface FramePoint {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** What the user does in a tab. */
export type BrowserInput = { tab: string } & (
  | ({ type: 'click'; button: 'left' } & FramePoint)
  | ({ type: 'scroll'; dx: number; dy: number } & FramePoint)
  | { type: 'key'; key: string }
  | { type: 'text'; text: string }
);

export const EMPTY_BROWSER_VIEW: BrowserView = {
  version: 1,
  state: 'none',
  epoch: '',
  seq: 0,
  tabs: [],
  pointer: null,
  pointerEvents: [],
};

export const parseBrowserView = (json: unknown): BrowserView => BrowserView.parse(json);
export const parseBrowserFrame = (json: unknown): BrowserFrame => BrowserFrame.parse(json);

/** The one to keep. */
export const mergeBrowserView = (current: BrowserView, incoming: BrowserView): BrowserView =>
  incoming.epoch === current.epoch && incoming.seq < current.seq ? current : incoming;

export const mergeBrowserFrame: (
  current: BrowserFrame | null | undefined,
  incoming: BrowserFrame,
) => BrowserFrame = newerPicture;

/** What the label of the assistant's cursor says. */
export function browserActionWord(kind?: string): string {
  if (kind === 'down') return 'Clicking';
  return kind === 'move' ? 'Moving' : '';
}
