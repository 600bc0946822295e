import type { PropsWithChildren } from 'react';

/** Phones remember by themselves where somebody was on a screen. */
export const FocusMemory = ({ children }: PropsWithChildren<{ inFront: boolean }>) => children;
