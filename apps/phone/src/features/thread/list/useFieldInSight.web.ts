const nothing = () => {};

/** Browsers do it by themselves. */
export const useFieldInSight = (_thread: unknown, _list: unknown) => nothing;
