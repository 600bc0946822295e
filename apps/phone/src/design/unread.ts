/** Nobody reads what has just come, and finds its button, sooner. */
export const UNREAD_MS = 500;
