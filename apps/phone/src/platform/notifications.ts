/** Removes all notifications, planned and shown, and the number on the app's icon. */
export async function clearNotifications(): Promise<void> {
  // Loaded only when needed, since loading it fails where the app runs without push.
  const notifications = await import('expo-notifications');
  await notifications.cancelAllScheduledNotificationsAsync();
  await notifications.dismissAllNotificationsAsync();
  await notifications.setBadgeCountAsync(0);
}
