// Where features enrol themselves, once, before the app boots. The centre calls whoever stands here and knows none of
// them.

import { attempt } from '@ruvo/client/tell';

export type Work = () => unknown;
type OnEvent = (body: unknown, kind: string) => void;

const events = new Map<string, OnEvent[]>();

/** An account event, its body as the server sent it. The central store has applied it by then. */
export function onAccountEvent(kinds: string | Iterable<string>, apply: OnEvent) {
  for (const kind of typeof kinds === 'string' ? [kinds] : kinds) {
    events.set(kind, [...(events.get(kind) ?? []), apply]);
  }
}

export function tellAccountEvent(kind: string, body: unknown) {
  for (const apply of events.get(kind) ?? []) attempt(() => apply(body, kind));
}

const firstLoads = new Set<Work>();
const resyncs = new Set<Work>();
const signOuts = new Set<Work>();

/** Runs after a sign-in, when the app returns to the foreground, and when a screen asks for everything anew. */
export const onFirstLoad = (load: Work) => void firstLoads.add(load);

/** Runs after account events may have been missed: on a new connection, after a gap, and in the foreground again. */
export const onResync = (reload: Work) => void resyncs.add(reload);

/** Ends with the account: forgets what is in memory and, but for the plain key-value store, what is kept. */
export const onSignOut = (forget: Work) => void signOuts.add(forget);

export const enrolled: Record<'firstLoads' | 'resyncs' | 'signOuts', ReadonlySet<Work>> = {
  firstLoads,
  resyncs,
  signOuts,
};

/** Starts them all at once; one that fails is its owner's to notice. */
export const runAll = (works: Iterable<Work>) => Promise.allSettled([...works].map(async (work) => work()));

/** A place that one feature fills and others read, so that neither imports the other. */
export function createSlot<T>() {
  let held: T | null = null;
  return {
    fill(value: T) {
      held = value;
    },
    get: () => held,
  };
}
