/** Phones close no app while somebody looks at it. */
export const askToClose = () => () => {};
