/** No card is so wide that its lines are hard to follow. */
export const CARD_WIDTH = { width: '100%', maxWidth: 560 } as const;
