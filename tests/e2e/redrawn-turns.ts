import type { BrowserContext, Page } from '@playwright/test';

interface Fiber {
  type: unknown;
  flags: number;
  memoizedProps?: { t?: { id: string; role?: string } };
  alternate: Fiber | null;
  child: Fiber | null;
  sibling: Fiber | null;
}

declare global {
  interface Window {
    /** The ids of the turns that each update of the screen drew. */
    redrawn: string[][];
  }
}

/** Notes which turns of a chat are drawn, and how often. React tells its developer tools of every update, also in the app as it ships. */
export async function noteRedraws(context: BrowserContext) {
  await context.addInitScript(() => {
    const PERFORMED_WORK = 1;
    const drawnIn = (first: Fiber | null, within: string | undefined, turns: Set<string>) => {
      for (let fiber = first; fiber; fiber = fiber.sibling) {
        const shown = fiber.memoizedProps?.t;
        const turn = shown?.role ? shown.id : within;
        const isComponent = fiber.type !== null && typeof fiber.type !== 'string';
        if (turn && isComponent && fiber.flags & PERFORMED_WORK) turns.add(turn);
        if (fiber.child !== fiber.alternate?.child) drawnIn(fiber.child, turn, turns);
      }
      return turns;
    };
    window.redrawn = [];
    Object.assign(window, {
      __REACT_DEVTOOLS_GLOBAL_HOOK__: {
        supportsFiber: true,
        inject: () => 1,
        onCommitFiberUnmount() {},
        onPostCommitFiberRoot() {},
        onCommitFiberRoot: (_: number, root: { current: Fiber }) =>
          window.redrawn.push([...drawnIn(root.current, undefined, new Set())]),
      },
    });
  });
}

/** What was drawn since the last call. */
export const takeRedraws = (page: Page): Promise<string[][]> => page.evaluate(() => window.redrawn.splice(0));
