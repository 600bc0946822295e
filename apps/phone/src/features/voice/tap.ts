/** A shorter press is a tap. */
const MIN_HOLD_MS = 350;

export const isTap = (pressMs: number) => pressMs < MIN_HOLD_MS;
