// Marks let the instances of the app on this device see what the others are doing. An instance loses its marks when it
// ends, even by a crash. In a browser the instances are tabs, and their marks are locks, which all of them can list.

const PREFIX = 'ruvo.mark.';

const own = new Set<{ mark: string }>();
// Missing on pages that came over plain http: then a tab knows only itself.
const locks: LockManager | undefined = globalThis.navigator?.locks;

export function hold(mark: string): () => void {
  const holding = { mark };
  own.add(holding);
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  locks?.request(PREFIX + mark, { mode: 'shared' }, () => released).catch(() => {});
  return () => {
    own.delete(holding);
    release();
  };
}

export async function heldMarks(): Promise<ReadonlySet<string>> {
  const { held = [] } = (await locks?.query()) ?? {};
  const names = held.flatMap(({ name }) => (name?.startsWith(PREFIX) ? name.slice(PREFIX.length) : []));
  return new Set([...names, ...[...own].map(({ mark }) => mark)]);
}
