/** A browser starts the app without a picture. */
export const keepSplash = () => {};

export const hideSplash = () => {};
