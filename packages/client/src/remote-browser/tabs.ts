// Which tabs of the assistant's browser are shown, in which order, and which one is in front.

import type { BrowserTab } from '@ruvo/protocol/computers/remote-browser';

/** A tab as this device knows it: it may have been closed since. */
export interface KnownTab extends BrowserTab {
  closed?: true;
}

type TabStatus = 'closed' | 'waiting' | 'working' | 'idle' | 'finished';

/** `streaming`: the chat's run goes on. */
export function tabStatus({ closed, handoff, busy, loading }: KnownTab, streaming: boolean): TabStatus {
  if (closed) return 'closed';
  if (handoff) return 'waiting';
  if (busy || (streaming && loading)) return 'working';
  return streaming ? 'idle' : 'finished';
}

export const userCanDrive = ({ closed, busy }: KnownTab) => !closed && !busy;

/** The tabs that are there, then those that were. */
export function mergeClosed(remembered: readonly KnownTab[], current: readonly BrowserTab[]): KnownTab[] {
  const open = new Set(current.map(({ id }) => id));
  const gone = remembered.filter(({ id }) => !open.has(id)).map((tab) => (tab.closed ? tab : asClosed(tab)));
  return [...current, ...gone];
}

const asClosed = (tab: KnownTab): KnownTab => ({
  ...tab,
  closed: true,
  busy: false,
  loading: false,
  handoff: null,
  active: false,
});

/** Those that wait for the user come first, the longest quiet before the others. */
export const visibleTabs = (tabs: readonly KnownTab[], dismissed: ReadonlySet<string>): KnownTab[] =>
  tabs
    .filter(({ id }) => !dismissed.has(id))
    .sort((a, b) => Number(!a.handoff) - Number(!b.handoff) || a.lastActivityAt - b.lastActivityAt);

/** The first of the latest. */
const latest = (tabs: readonly KnownTab[]): KnownTab | null =>
  tabs.reduce<KnownTab | null>(
    (last, tab) => (last && last.lastActivityAt >= tab.lastActivityAt ? last : tab),
    null,
  );

export const pickActive = (tabs: readonly KnownTab[], picked: string | null): KnownTab | null =>
  tabs.find(({ id }) => id === picked) ??
  tabs.find(({ handoff }) => handoff) ??
  tabs.find(({ active, closed }) => active && !closed) ??
  latest(tabs);

/** Those whose pictures are wanted: the one in front, and with `both` the latest other one. */
export function shownTabs(tabs: readonly KnownTab[], front: KnownTab | null, both: boolean): KnownTab[] {
  if (!front) return [];
  const other = both ? latest(tabs.filter(({ id }) => id !== front.id)) : null;
  return other ? [front, other] : [front];
}

/** A tab that is handed over again has a new key. */
export const handoffKey = ({ id, handoff }: KnownTab) => `${id}:${handoff?.at}`;

export const needsAttention = (tabs: readonly KnownTab[], seen: ReadonlySet<string>): string[] =>
  tabs.filter((tab) => tab.handoff && !seen.has(handoffKey(tab))).map(({ id }) => id);

export type PaneMode = 'auto' | 'open' | 'closed';

export const dockOpen = (mode: PaneMode, count: number, starting = false) =>
  mode === 'open' || (mode === 'auto' && (count > 0 || starting));

/** The pane stays for so long after its last tab has gone. */
export const AUTO_CLOSE_MS = 4000;

interface TurnState {
  role: string;
  status?: string;
  background?: boolean;
}

/** Whether a run may still be using the browser. */
export const browserTurnLive = (streaming: boolean, turns: readonly TurnState[]) =>
  streaming ||
  turns.some(({ role, status, background }) => role === 'assistant' && status === 'streaming' && background);
