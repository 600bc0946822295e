import { recordOf } from '@ruvo/protocol/values/json-record';
import { useCallback } from 'react';
import { useSelected } from '#/state/useSelected';
import { trustDocuments } from './trust-stores';

type All<Kept> = Readonly<Record<string, Kept>>;

/** Keys may come from a link, and every object has a "constructor". */
export const ownOf = <Kept>(all: All<Kept>, key: string) => (Object.hasOwn(all, key) ? all[key] : undefined);

/** The key of what belongs to a chat, to something in it, and so on. */
export const pathKey = (...ids: (string | number | null | undefined)[]) => JSON.stringify(ids);

/** A document with something for each key, as JSON. When there are more than `most`, those go first that changed first. */
export function keptByKey<Kept = unknown>(name: string, most = Number.POSITIVE_INFINITY) {
  const { view, change, ready } = trustDocuments.document<All<Kept>>(name, {
    parse: (stored) => recordOf(stored) as All<Kept>,
  });
  return {
    /** Settles once it has been read. */
    ready,

    at: (key: string): Kept | undefined => ownOf(view.getState(), key),

    use: (key: string): Kept | undefined =>
      useSelected(
        view,
        useCallback((all: All<Kept>) => ownOf(all, key), [key]),
      ),

    keys: (): readonly string[] => Object.keys(view.getState()),

    useKeys: (start: string): readonly string[] =>
      useSelected(
        view,
        useCallback((all: All<Kept>) => Object.keys(all).filter((key) => key.startsWith(start)), [start]),
      ),

    /** Nothing is kept for undefined. Another tab may have changed it last, so `update` may run several times. */
    change: (key: string, update: (kept: Kept | undefined) => Kept | undefined) =>
      change((all) => {
        const { [key]: _, ...others } = all;
        const after = update(ownOf(all, key));
        const kept = Object.entries(others);
        return Object.fromEntries(after === undefined ? kept : [...kept, [key, after] as const].slice(-most));
      }),

    /** Forgets what has this path, and all below it. */
    forgetAll(path: string) {
      const isElsewhere = ([key]: [string, unknown]) => !key.startsWith(path.slice(0, -1));
      if (Object.entries(view.getState()).every(isElsewhere)) return;
      void change((all) => Object.fromEntries(Object.entries(all).filter(isElsewhere)));
    },
  };
}
