import type { Notification } from 'expo-notifications';
import type { Arrival, Notice } from './notice';
import { noticeOf } from './notice-of';

/** A message from the server that isn't a notification for the phone, but data for the app. Only Android has them. */
function isMessage({ request: { trigger } }: Notification): boolean {
  const remote = trigger && 'remoteMessage' in trigger ? trigger.remoteMessage : null;
  return !!remote && !remote.notification;
}

/**
 * Decides about each notification that arrives while the app is open. The phone waits three seconds for it, and then
 * shows nothing.
 */
export function decideArrivals(decide: (notice: Notice) => Promise<Arrival>): void {
  void import('expo-notifications').then((library) => {
    library.setNotificationHandler({
      async handleNotification({ request }) {
        const { shown, rings } = await decide(noticeOf(request));
        return {
          shouldShowBanner: shown,
          shouldShowList: shown,
          shouldPlaySound: rings,
          shouldSetBadge: false,
        };
      },
    });
    // The phone shows messages itself while the app is closed, and leaves them to the app while it is open.
    library.addNotificationReceivedListener((notification) => {
      if (!isMessage(notification)) return;
      const { identifier, content, trigger } = notification.request;
      const { title, body, data, categoryIdentifier } = content;
      // What has no words has no use but for the decision.
      if (!title && !body) return void decide(noticeOf(notification.request));
      const channelId = trigger && 'channelId' in trigger ? String(trigger.channelId) : undefined;
      void library
        .scheduleNotificationAsync({
          identifier,
          content: {
            title,
            body,
            data,
            categoryIdentifier: categoryIdentifier ?? undefined,
            sound: 'default',
          },
          trigger: channelId ? { channelId } : null,
        })
        .catch(() => {});
    });
  });
}
