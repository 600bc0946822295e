/** In browsers the app shows none. */
export async function clearNotifications(): Promise<void> {}

export const mayAskToNotify = async () => true;
