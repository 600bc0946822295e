import { createContext, type ReactNode, use, useLayoutEffect } from 'react';

interface BesideTitle {
  button: ReactNode;
  /** Told whether a title shows the button. */
  onTaken: (taken: boolean) => void;
}

/** A button of the whole page, which stands beside the page's title if it has one. */
export const BesideTitle = createContext<BesideTitle | null>(null);

/** Takes the button, for whoever has a better place for it than above the page. */
export function useBesideTitle(): ReactNode {
  const { button, onTaken } = use(BesideTitle) ?? {};
  useLayoutEffect(() => {
    onTaken?.(true);
    return () => onTaken?.(false);
  }, [onTaken]);
  return button;
}
