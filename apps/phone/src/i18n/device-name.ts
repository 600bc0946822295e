import { tr } from './lookup';

/** Browsers have no name of their own, so they all report the same one. */
export const deviceName = (name: string): string => (name === 'Web browser' ? tr(name) : name);
