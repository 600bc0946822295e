import { createContext } from 'react';

/** Told when a field gets the focus, by every one inside. */
export const OnFieldFocus = createContext(() => {});
