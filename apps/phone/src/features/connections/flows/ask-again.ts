import { clock } from '#/platform/clock';

export const sleep = (ms: number) => new Promise<void>((resolve) => void clock.after(ms, resolve));

/** Asks every `ms` until `ask` has heard enough or the flow is over. A question that failed is asked again. */
export async function askAgain(ms: number, signal: AbortSignal, ask: () => Promise<boolean>): Promise<void> {
  let isOver = false;
  while (!isOver) {
    await sleep(ms);
    isOver = signal.aborted || (await ask().catch(() => false));
  }
}
