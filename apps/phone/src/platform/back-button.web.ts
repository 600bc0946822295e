/** A browser's back button can't be taken over. */
export const onBackButton = (_run: () => void) => () => {};
