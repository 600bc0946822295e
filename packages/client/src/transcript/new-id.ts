let made = 0;

/** An id that this process never makes twice. The prefix says what it names, such as "u" for a turn of the user. */
export const newId = (prefix: string): string =>
  `${prefix}-${Date.now().toString(36)}-${(made++).toString(36)}`;
