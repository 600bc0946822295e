import { clock } from '#/platform/clock';
import { inForeground, onForegroundChange } from '#/platform/foreground';

const ASK_AGAIN_MS = 1500;
/** Most are done by then. */
const USUAL_MS = 60_000;

/**
 * Asks again and again how far a review is: less and less often once it takes longer than usual, and never while the app is
 * out of sight. Returns what ends it.
 */
export function followReview(ask: () => Promise<unknown>): () => void {
  const begunAt = clock.elapsed();
  let asked = 0;
  let cancel = () => {};
  const stop = () => {
    asked += 1;
    cancel();
  };
  const wait = () => {
    const late = clock.elapsed() - begunAt - USUAL_MS;
    cancel = clock.after(Math.max(ASK_AGAIN_MS, late / 4), look);
  };
  async function look() {
    stop();
    const own = asked;
    await ask();
    if (own === asked) wait();
  }
  const unwatch = onForegroundChange((inFront) => (inFront ? void look() : stop()));
  if (inForeground()) wait();
  return () => {
    unwatch();
    stop();
  };
}
