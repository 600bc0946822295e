// How wide the app grows on wide windows, in points.

/** Windows of at least this width count as wide. */
export const WIDE_BREAKPOINT = 700;
export const CONTENT_MAX_WIDTH = 760;
export const SHEET_MAX_WIDTH = 640;

/** How wide the app's content may grow in a window of this width; undefined where it fills the window. */
export const contentMaxWidth = (windowWidth: number) =>
  windowWidth >= WIDE_BREAKPOINT ? CONTENT_MAX_WIDTH : undefined;

/** No card in a text is so wide that its lines are hard to follow. */
export const CARD_WIDTH = { width: '100%', maxWidth: 560 } as const;
