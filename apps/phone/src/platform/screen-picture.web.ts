/** A page can't take a picture of itself. */
export const screenPicture = async (_pixels: number): Promise<string> => '';
