// Features enrol here, once: before the app boots, or, in browsers, after the first picture. The state layer runs what they
// enrolled and knows no feature itself.

import { attempt } from '@ruvo/client/tell';

type Work = () => unknown;
type OnEvent = (body: unknown, kind: string) => void;

const events = new Map<string, OnEvent[]>();

/** Hears account events of these kinds, after the account's own state has changed. Bodies are unchecked. */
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

/**
 * Runs when the account ends. Must clear the feature's memory and whatever it stored outside the plain key-value store,
 * which is emptied for all.
 */
export const onSignOut = (forget: Work) => void signOuts.add(forget);

export const enrolled: Record<'firstLoads' | 'resyncs' | 'signOuts', ReadonlySet<Work>> = {
  firstLoads,
  resyncs,
  signOuts,
};

/** Runs them all at once. Failures are ignored: each has to handle its own. */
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

/** Brings the features that enrol after the first picture. They hear of account events, too. */
export const lateFeatures = createSlot<() => Promise<unknown>>();
