/** Phones have a back button and gestures, which the router knows. */
export const holdPage = (_onBack: () => void, _options: { isOver?: boolean; mayClose?: boolean }) => () => {};
