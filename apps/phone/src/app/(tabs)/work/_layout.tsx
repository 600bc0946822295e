export { WorkLayout as default } from '#/shell/WorkLayout';

/** Whichever screen is opened first, this one lies below it. */
export const unstable_settings = { anchor: 'index' };
