/** Browsers show nothing of a page that was left. */
export const hideInSwitcher = (_isHidden: boolean) => {};
