/** Chats with such a title are between the assistant and its helpers: people don't see them. */
export const INTERNAL_SESSION_TITLE = /^\s*subagent\s*:/i;

export const isInternalSessionTitle = (title: unknown) =>
  typeof title === 'string' && INTERNAL_SESSION_TITLE.test(title);
