/** Browser builds show none. */
export async function clearNotifications(): Promise<void> {}
