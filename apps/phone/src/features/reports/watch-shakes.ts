import { watchAcceleration } from '#/platform/acceleration';
import { clock } from '#/platform/clock';
import { inForeground, onForegroundChange } from '#/platform/foreground';
import { createShakeDetector } from './shake-detector';

const SAMPLE_MS = 80;

/** Calls `onShake` whenever somebody shakes the phone with the app on screen, until the returned function is called. */
export function watchShakes(onShake: () => void): () => void {
  const detector = createShakeDetector(onShake);
  let stop: (() => void) | null = null;
  const follow = (foreground: boolean) => {
    stop?.();
    stop = null;
    detector.reset();
    if (foreground)
      stop = watchAcceleration(SAMPLE_MS, (now) => detector.push({ ...now, t: clock.elapsed() }));
  };
  const forget = onForegroundChange(follow);
  follow(inForeground());
  return () => {
    forget();
    follow(false);
  };
}
