/** Nothing planned, nothing on display, no number on the app's icon. */
export async function clearNotifications(): Promise<void> {
  // Loaded here, since it refuses to load where the app runs without push.
  const notifications = await import('expo-notifications');
  await notifications.cancelAllScheduledNotificationsAsync();
  await notifications.dismissAllNotificationsAsync();
  await notifications.setBadgeCountAsync(0);
}
