// A switch between light and dark builds every screen anew. What is kept here is still there after that.
import { useRoute } from 'expo-router';
import { useEffect, useState } from 'react';

type Kept = Map<string, { current: unknown }>;

/** Of the screens that are open, and of those that were when the last switch came. */
const open: Kept = new Map();
let before: Kept = new Map();

/** Call it right before all screens are built anew. */
export function keepForScreens() {
  before = new Map(open);
}

/** A `useRef` for as long as the screen is open. */
export function useKeptRef<T>(name: string, initial: T): { current: T } {
  const route = useRoute();
  // Its key is another one then.
  const key = JSON.stringify([route.name, route.params ?? {}, name]);
  const [ref] = useState(() => (before.get(key) ?? { current: initial }) as { current: T });
  useEffect(() => {
    before.delete(key);
    open.set(key, ref);
    return () => {
      if (open.get(key) === ref) open.delete(key);
    };
  }, [key, ref]);
  return ref;
}

/** A `useState` for as long as the screen is open. */
export function useKeptState<T>(name: string, initial: T) {
  const last = useKeptRef(name, initial);
  const [value, setValue] = useState(last.current);
  useEffect(() => {
    last.current = value;
  }, [last, value]);
  return [value, setValue] as const;
}
