import { useEffect, useState } from 'react';
import { clock } from '#/platform/clock';

const STEP_MS = 1250;

interface ReplayOptions {
  open: boolean;
  /** The steps, by their ids. */
  ids: string[];
  /** With which step the replay opens; the latest when there is no such step. */
  focusId: string | null;
}

/** Which step is shown: the one that somebody chose, or else the latest, also of a chat that goes on. */
export function useReplay({ open, ids, focusId }: ReplayOptions) {
  const [chosen, setChosen] = useState<number | null>(null);
  const [playing, setPlaying] = useState(false);
  const [opening, setOpening] = useState<string | null>(null);

  const asked = open ? `step ${focusId}` : null;
  if (asked !== opening) {
    setOpening(asked);
    setPlaying(false);
    // While it leaves, it stays as it was.
    if (open) setChosen(focusId && ids.includes(focusId) ? ids.indexOf(focusId) : null);
  }

  const last = ids.length - 1;
  const at = Math.min(chosen ?? 0, last);
  useEffect(() => {
    if (!playing) return;
    if (at < last) return clock.after(STEP_MS, () => setChosen(at + 1));
    setPlaying(false);
  }, [playing, at, last]);

  return {
    shown: Math.min(chosen ?? last, last),
    isChosen: chosen !== null,
    playing,
    choose(index: number) {
      setPlaying(false);
      setChosen(index);
    },
    follow() {
      setPlaying(false);
      setChosen(null);
    },
    play() {
      setChosen(0);
      setPlaying(true);
    },
    pause: () => setPlaying(false),
  };
}
