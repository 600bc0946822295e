/** The title of a chat that the assistant holds with itself, which people don't see. */
export const INTERNAL_SESSION_TITLE = /^\s*subagent\s*:/i;

export const isInternalSessionTitle = (title: unknown) =>
  typeof title === 'string' && INTERNAL_SESSION_TITLE.test(title);
