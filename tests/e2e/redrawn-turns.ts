import type { BrowserContext, Page } from '@playwright/test';

interface Fiber {
  type: unknown;
  flags: number;
  memoizedProps?: Record<string, { id?: string; [kind: string]: unknown } | undefined>;
  alternate: Fiber | null;
  child: Fiber | null;
  sibling: Fiber | null;
}

declare global {
  interface Window {
    /** The ids of the things that each update of the screen drew. */
    redrawn: string[][];
  }
}

/** As which prop a component gets the thing that it shows, and which member tells that from others. */
const THINGS = { turn: ['t', 'role'], service: ['card', 'unlocks'] } as const;

/**
 * Notes which turns of a chat, or which services, are drawn and how often. React tells its developer tools of every update, also
 * in the app as it ships.
 */
export async function noteRedraws(context: BrowserContext, thing: keyof typeof THINGS = 'turn') {
  await context.addInitScript(([prop, mark]) => {
    const PERFORMED_WORK = 1;
    const drawnIn = (first: Fiber | null, within: string | undefined, drawn: Set<string>) => {
      for (let fiber = first; fiber; fiber = fiber.sibling) {
        const shown = fiber.memoizedProps?.[prop];
        const id = shown?.[mark] ? shown.id : within;
        const isComponent = fiber.type !== null && typeof fiber.type !== 'string';
        if (id && isComponent && fiber.flags & PERFORMED_WORK) drawn.add(id);
        if (fiber.child !== fiber.alternate?.child) drawnIn(fiber.child, id, drawn);
      }
      return drawn;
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
  }, THINGS[thing]);
}

/** What was drawn since the last call. */
export const takeRedraws = (page: Page): Promise<string[][]> => page.evaluate(() => window.redrawn.splice(0));
