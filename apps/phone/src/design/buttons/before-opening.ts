import { createContext, use } from 'react';

/**
 * Called before a control opens or closes something in its own place. A list that follows its end lets go of it then: what
 * was pressed must stay where it is, or what stands `at` that height of the screen.
 */
export const BeforeOpening = createContext((_at?: number) => {});

/** The press of a control. Those that open something say so by `expanded`. */
export function useOpeningPress(expanded: boolean | undefined, press: (() => void) | undefined) {
  const beforeOpening = use(BeforeOpening);
  if (!press || expanded === undefined) return press;
  return () => {
    beforeOpening();
    press();
  };
}
