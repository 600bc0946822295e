import { useEachSecond } from '#/design/motion/useEachSecond';
import { ostrel } from '#/state/connection/ostrel';

/** The server's time, which alone compares with what the server has dated. Redraws after each step. */
export const useServerNow = (stepMs: number, isActive = true): number =>
  useEachSecond(isActive, () => Math.floor(ostrel.serverTime.now() / stepMs) * stepMs);
