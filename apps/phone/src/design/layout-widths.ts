// How wide the app grows on wide windows, in points.

/** From here on a window counts as wide. */
export const WIDE_BREAKPOINT = 700;
export const CONTENT_MAX_WIDTH = 760;
export const SHEET_MAX_WIDTH = 640;

/** The cap on the app's content in a window of this width, if it needs one. */
export const contentMaxWidth = (windowWidth: number) =>
  windowWidth >= WIDE_BREAKPOINT ? CONTENT_MAX_WIDTH : undefined;
