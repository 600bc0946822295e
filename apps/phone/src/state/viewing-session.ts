// The chat that the user is looking at. Its screen sets and clears it; the server learns of it with the presence.

import { tell } from '@ruvo/client/tell';
import type { ForegroundBody } from '@ruvo/protocol/frames';

type Listener = (id: string | null) => void;

let viewing: string | null = null;
const listeners = new Set<Listener>();

export const viewingSession = () => viewing;

export function setViewingSession(id: string | null) {
  if (id === viewing) return;
  viewing = id;
  tell(listeners, id);
}

/** A chat that lost the screen never clears the mark of the next. */
export function clearViewingSession(id: string) {
  if (id === viewing) setViewingSession(null);
}

export function onViewingChange(listener: Listener): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const presenceBody = (foreground: boolean): ForegroundBody => ({
  foreground,
  viewing: foreground ? viewing : null,
});
