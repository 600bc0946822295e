/** Browsers don't tell their device's name. This is what the list of signed-in devices shows. */
export const reportedName: string | null = 'Web browser';
