import type { OpenSound } from './sound-state';

const CHANGES = ['play', 'pause', 'timeupdate', 'durationchange'];

/** Opens a sound, to be played by the page. */
export const openSound: OpenSound | null = (uri, hear) => {
  const audio = new Audio(uri);
  const closed = new AbortController();
  const tell = () =>
    hear({
      isPlaying: !audio.paused,
      position: audio.currentTime,
      // A recording that was broken off doesn't say how long it is.
      duration: Number.isFinite(audio.duration) ? audio.duration : 0,
    });
  for (const change of CHANGES) audio.addEventListener(change, tell, { signal: closed.signal });
  return {
    play: () => audio.play(),
    pause: () => audio.pause(),
    seek: (position) => {
      audio.currentTime = position;
    },
    close() {
      closed.abort();
      audio.pause();
      audio.removeAttribute('src');
    },
  };
};
