/** A browser's back button leaves the page with all that lies over it. What must not get lost holds the page. */
export const onBackButton = (_run: () => void) => () => {};
