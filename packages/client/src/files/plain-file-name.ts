/** Only signs that every system takes in the name of a file. */
export const plainFileName = (name: string): string => name.replace(/[^A-Za-z0-9_ .-]+/g, '_');
