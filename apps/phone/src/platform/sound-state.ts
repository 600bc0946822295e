/** All in seconds. */
export interface SoundState {
  isPlaying: boolean;
  position: number;
  /** 0 until it is known. */
  duration: number;
}

export interface Sound {
  play: () => Promise<void>;
  pause: () => void;
  seek: (position: number) => void;
  /** Ends it for good. */
  close: () => void;
}

/** `hear` is told whatever changes. */
export type OpenSound = (uri: string, hear: (state: SoundState) => void) => Sound;
