/** So that the list of signed-in devices doesn't show a phone that nobody knows. */
export const reportedName: string | null = 'Web browser';
