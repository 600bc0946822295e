/** A place without the region and the country that follow. Arabic has a comma of its own. */
export const townIn = (place: string): string => (place.split(/[,،]/)[0] ?? '').trim();
