/*
 * Redraws a component when the app enters or leaves the foreground, starting from the current
 * state.
 */
import { useEffect, useState } from 'react';
import { inForeground, onForegroundChange } from '#/platform/foreground';

export function useInForeground(): boolean {
  const [isInForeground, setInForeground] = useState(inForeground);
  useEffect(() => onForegroundChange(setInForeground), []);
  return isInForeground;
}
