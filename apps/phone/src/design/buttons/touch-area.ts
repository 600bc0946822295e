/** The smallest side of anything that a finger must hit, in points. */
export const MIN_HIT = 44;

/** How far the touch area of a control reaches beyond each side, so that it is large enough. */
export const hitSlopFor = (side: number) => Math.max(0, Math.ceil((MIN_HIT - side) / 2));
