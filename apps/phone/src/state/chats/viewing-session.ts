// The chat that the user is looking at. Its screen sets and clears it, and the server is told.

import type { ForegroundBody } from '@ruvo/protocol/server/frames';
import { createStore } from 'zustand/vanilla';

const viewing = createStore<string | null>(() => null);

export const viewingSession = viewing.getState;
export const setViewingSession = (id: string | null) => viewing.setState(id, true);

/** For a chat that leaves the screen. Does nothing when the next one is there already. */
export function clearViewingSession(id: string) {
  if (id === viewingSession()) setViewingSession(null);
}

export const onViewingChange = (listener: (id: string | null) => void): (() => void) =>
  viewing.subscribe(listener);

export const presenceBody = (foreground: boolean): ForegroundBody => ({
  foreground,
  viewing: foreground ? viewingSession() : null,
});
