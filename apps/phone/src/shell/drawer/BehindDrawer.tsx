import type { PropsWithChildren } from 'react';
import { Platform, View } from 'react-native';
import { useDrawerOpen } from '#/design/headers/drawer-open';

/** What the drawer lies over: while it is open, neither keys nor a screen reader get there. */
export function BehindDrawer({ children }: PropsWithChildren) {
  const open = useDrawerOpen();
  const outOfReach = Platform.OS === 'web' ? { inert: open } : { 'aria-hidden': open };
  return (
    <View role="main" {...outOfReach} style={{ flex: 1 }}>
      {children}
    </View>
  );
}
