// One sound plays at a time. It plays on while its card is scrolled away.

import { recordOf } from '@ruvo/protocol/values/json-record';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { cachedFile } from '#/features/files/cache/file-cache';
import { openSound } from '#/platform/sound';
import type { Sound, SoundState } from '#/platform/sound-state';
import { onViewingChange } from '#/state/chats/viewing-session';

interface NowPlaying extends SoundState {
  id: string;
  isLoading: boolean;
}

const SILENT = { isPlaying: false, position: 0, duration: 0 };

const store = createStore<NowPlaying | null>(() => null);
let sound: Sound | null = null;
let turn = 0;

/** How far the sound of this file is, or null unless it is the one that was played last. */
export const useNowPlaying = (id: string) => useStore(store, (now) => (now?.id === id ? now : null));

export async function playSound(id: string, name: string): Promise<void> {
  if (sound && store.getState()?.id === id) return begin(sound);
  stopSound();
  const mine = turn;
  store.setState({ ...SILENT, id, isLoading: true }, true);
  try {
    const uri = await cachedFile(id, { name });
    if (mine !== turn || !openSound) return;
    sound = openSound(uri, (state) => {
      const isOver = !state.isPlaying && state.duration > 0 && state.position >= state.duration;
      if (isOver) stopSound();
      else store.setState({ ...state, id, isLoading: false }, true);
    });
    await begin(sound);
  } catch (error) {
    if (mine !== turn) return;
    stopSound();
    throw error;
  }
}

async function begin(opened: Sound) {
  try {
    await opened.play();
  } catch (error) {
    // Stopped at once, or too long after the press for a browser: then the next press plays it.
    if (!['AbortError', 'NotAllowedError'].includes(String(recordOf(error).name))) throw error;
  }
}

export const pauseSound = () => sound?.pause();
export const seekSound = (position: number) => sound?.seek(position);

export function stopSound() {
  turn += 1;
  sound?.close();
  sound = null;
  store.setState(null, true);
}

// Nobody could stop it from another screen.
onViewingChange(() => (store.getState()?.isLoading ? stopSound() : pauseSound()));
