/** A browser's own button leaves the page, and can't be taken over. */
export const onBackButton = (_run: () => void) => () => {};
