let made = 0;

/** An id that this process makes once: the prefix says what it names ("u", "a", "t", "m", "rep"). */
export const newId = (prefix: string): string =>
  `${prefix}-${Date.now().toString(36)}-${(made++).toString(36)}`;
