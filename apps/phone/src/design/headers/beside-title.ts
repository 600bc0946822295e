import { createContext, type ReactNode } from 'react';

interface BesideTitle {
  button: ReactNode;
  /** Told whether a title shows the button. */
  onTaken: (taken: boolean) => void;
}

/** A button of the whole page, which stands beside the page's title if it has one. */
export const BesideTitle = createContext<BesideTitle | null>(null);
