/** Browsers have no start picture. */
export const keepSplash = () => {};

export const hideSplash = () => {};
