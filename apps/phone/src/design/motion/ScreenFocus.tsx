// Lets endless animations pause while another screen is in front, and returns the keyboard to the one that comes back.
import { useIsFocused } from 'expo-router';
import { createContext, type PropsWithChildren, use, useEffect } from 'react';
import { comeOver } from '#/design/buttons/second-press';
import { FocusMemory } from './FocusMemory';

const Focused = createContext(true);

/** Stands around every screen. They nest: a tab is in front only while its stack's screen is. */
export function ScreenFocus({ children }: PropsWithChildren) {
  const around = use(Focused);
  const inFront = useIsFocused() && around;
  // Not as it goes: who presses "Back" twice may mean to go back twice.
  useEffect(() => void comeOver(), []);
  return (
    <Focused value={inFront}>
      <FocusMemory inFront={inFront}>{children}</FocusMemory>
    </Focused>
  );
}

export const useScreenFocused = () => use(Focused);
