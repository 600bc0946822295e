/** Removes all notifications, planned and shown, and the number on the app's icon. */
export async function clearNotifications(): Promise<void> {
  // Loaded only when needed, since loading it fails where the app runs without push.
  const notifications = await import('expo-notifications');
  await notifications.cancelAllScheduledNotificationsAsync();
  await notifications.dismissAllNotificationsAsync();
  await notifications.setBadgeCountAsync(0);
}

/** Whether the system would still ask the person. After a final no, only its settings can change the answer. */
export async function mayAskToNotify(): Promise<boolean> {
  try {
    const { getPermissionsAsync } = await import('expo-notifications');
    return (await getPermissionsAsync()).canAskAgain;
  } catch {
    return true;
  }
}
