import {
  type BrowserPointer,
  type BrowserView,
  browserActionWord,
} from '@ruvo/protocol/computers/remote-browser';
import { clamp } from '@ruvo/protocol/values/clamp';
import type { KnownTab } from './tabs';

/** Outside a run, the assistant's cursor goes when it has been still for so long. */
export const CURSOR_IDLE_MS = 20_000;

/** The assistant's pointer, if it is to be drawn in this tab. The user's own never is. */
export function cursorFor(
  { pointer }: BrowserView,
  tab: KnownTab,
  streaming: boolean,
  now: number,
): BrowserPointer | null {
  if (pointer?.tab !== tab.id || pointer.source !== 'agent' || tab.closed || tab.handoff) return null;
  return streaming || now - pointer.at < CURSOR_IDLE_MS ? pointer : null;
}

export const cursorAction = (pointer: BrowserPointer | null, { loading }: KnownTab) =>
  loading ? 'Loading' : browserActionWord(pointer?.kind);

export const pointerFraction = ({ x, y, w, h }: BrowserPointer) => ({
  x: clamp(x / w, 0, 1),
  y: clamp(y / h, 0, 1),
});

/** The next place of something that glides: the further it is away, the quicker it comes. */
export function easeStep(from: number, to: number, elapsedMs: number, tauMs = 65): number {
  const next = from + (to - from) * (1 - Math.exp(-clamp(elapsedMs, 0, 50) / tauMs));
  return Math.abs(to - next) < 0.0005 ? to : next;
}
