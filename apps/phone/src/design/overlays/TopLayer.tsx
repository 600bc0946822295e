import { Layer } from './Layer';

/** Holds what comes by itself, over whatever is open. */
export const TopLayer = Layer;
