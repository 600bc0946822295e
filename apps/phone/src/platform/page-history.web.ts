// Which state of the router belongs to which entry of the browser's history. The router's own memory loses its place as soon as
// somebody goes back, and would write over the page that Forward leads to: the app would begin anew there. The bundler puts this
// one in its place.

import { newId } from '@ruvo/client/transcript/new-id';

interface Entry {
  path: string;
  state: unknown;
}

/** The browser tells of no step that leads nowhere. */
const STEP_MS = 100;

const idHere = (): string | undefined => window.history.state?.id;

export function createMemoryHistory() {
  let entries: (Entry & { id: string })[] = [];
  /** The steps that the router takes by itself. */
  const steps = new Set<{ isInterrupted: boolean }>();

  const placeHere = () => entries.findIndex(({ id }) => id === idHere());
  const here = () => Math.max(0, placeHere());
  const interrupt = () => {
    for (const step of steps) step.isInterrupted = true;
  };

  return {
    get index() {
      return here();
    },

    get: (index: number) => entries[index],

    /** The closest entry before this one with that path, or -1. */
    backIndex: ({ path }: Pick<Entry, 'path'>) =>
      entries.slice(0, here()).findLastIndex((entry) => entry.path === path),

    push({ path, state }: Entry) {
      interrupt();
      const id = newId('page');
      entries = [...entries.slice(0, here() + 1), { path, state, id }];
      window.history.pushState({ id }, '', path);
    },

    replace({ path, state }: Entry) {
      interrupt();
      const id = idHere() ?? newId('page');
      const place = placeHere();
      const isSame = place < 0 || entries[place]?.path === path;
      const shown = isSame && !path.includes('#') ? path + window.location.hash : path;
      // After a reload nothing is known of the others.
      if (place < 0) entries = [{ path: shown, state, id }];
      else entries[place] = { path, state, id };
      window.history.replaceState({ id }, '', shown);
    },

    /** Goes as far as there are entries. Fails if something else has changed the history meanwhile. */
    async go(by: number) {
      interrupt();
      const way = Math.min(Math.max(here() + by, 0), entries.length - 1) - here();
      if (way === 0) return;
      const step = { isInterrupted: false };
      steps.add(step);
      await new Promise<void>((resolve) => {
        const timer = setTimeout(end, STEP_MS);
        function end() {
          clearTimeout(timer);
          window.removeEventListener('popstate', end);
          resolve();
        }
        window.addEventListener('popstate', end);
        window.history.go(way);
      });
      steps.delete(step);
      if (step.isInterrupted) throw new Error('History was changed during navigation.');
    },

    /** Hears of the browser's own buttons alone. */
    listen(listener: () => void) {
      const hear = () => {
        if (steps.size === 0) listener();
      };
      window.addEventListener('popstate', hear);
      return () => window.removeEventListener('popstate', hear);
    },
  };
}
