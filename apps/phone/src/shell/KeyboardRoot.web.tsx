import type { PropsWithChildren } from 'react';

/** Browsers tell of their keyboard without help. */
export const KeyboardRoot = ({ children }: PropsWithChildren) => children;
