// Lets endless animations pause while another screen is in front.
import { useIsFocused } from 'expo-router';
import { createContext, type PropsWithChildren, use } from 'react';

const Focused = createContext(true);

/** Stands around every screen. They nest: a tab is in front only while its stack's screen is. */
export function ScreenFocus({ children }: PropsWithChildren) {
  const inFront = useIsFocused();
  const around = use(Focused);
  return <Focused value={around && inFront}>{children}</Focused>;
}

export const useScreenFocused = () => use(Focused);
