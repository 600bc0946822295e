import { createContext } from 'react';

/** Whether more of the text will come. */
export const Growing = createContext(false);
