import type { PropsWithChildren } from 'react';
import { FullWindowOverlay } from 'react-native-screens';

/** An iPhone shows one modal at a time to whoever stands outside it, and drops the second. So this is none. */
export const TopLayer = ({ children }: PropsWithChildren) => (
  <FullWindowOverlay>{children}</FullWindowOverlay>
);
