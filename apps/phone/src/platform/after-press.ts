/** Does at once what must not pull the ground from under a mouse button. Fingers take the focus only when they leave. */
export const afterPress = (work: () => void): void => work();
