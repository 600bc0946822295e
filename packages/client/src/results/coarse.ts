/** Degrees as they may leave the phone: rounded to about 100 m. */
export const coarse = (degrees: number) => (Math.round(degrees * 1000) / 1000).toFixed(3);
