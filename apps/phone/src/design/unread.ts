/** Nobody reads what has just come, and finds its button, sooner. */
export const UNREAD_MS = 500;

/** Who hammers a button reads what it asks once they have paused for this long. */
export const PAUSE_MS = 700;
