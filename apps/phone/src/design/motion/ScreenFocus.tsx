// Lets endless animations pause while another screen is in front, and returns the keyboard to the one that comes back.
import { useIsFocused } from 'expo-router';
import { createContext, type PropsWithChildren, use } from 'react';
import { useComing } from '#/design/buttons/second-press';
import { FocusMemory } from './FocusMemory';

const Focused = createContext(true);

/** Stands around every screen. They nest: a tab is in front only while its stack's screen is. */
export function ScreenFocus({ children }: PropsWithChildren) {
  const around = use(Focused);
  const inFront = useIsFocused() && around;
  useComing();
  return (
    <Focused value={inFront}>
      <FocusMemory inFront={inFront}>{children}</FocusMemory>
    </Focused>
  );
}

export const useScreenFocused = () => use(Focused);
