import type { Notification } from 'expo-notifications';
// The library as a whole would make every start of the app longer.
import { addNotificationReceivedListener } from 'expo-notifications/build/NotificationsEmitter';
import { setNotificationHandler } from 'expo-notifications/build/NotificationsHandler';
import type { Arrival, Notice } from './notice';
import { noticeOf } from './notice-of';
import { planNotice } from './notifications';

/**
 * Decides about each notification that arrives while the app is open. The phone waits three seconds for it, and then
 * shows nothing.
 */
export function decideArrivals(decide: (notice: Notice) => Promise<Arrival>): void {
  setNotificationHandler({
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
  addNotificationReceivedListener((notification) => {
    if (!isMessage(notification)) return;
    const notice = noticeOf(notification.request);
    // Without words it is only for the app.
    if (!notice.title && !notice.body) void decide(notice);
    else void showMessage(notification).catch(() => {});
  });
}

/** Android shows what holds only data by itself while the app is closed, and leaves it to the app while that is open. */
function isMessage({ request: { trigger } }: Notification): boolean {
  const message = trigger && 'remoteMessage' in trigger ? trigger.remoteMessage : null;
  return !!message && !message.notification;
}

function showMessage({ request }: Notification): Promise<void> {
  const { content, trigger } = request;
  const channel = trigger && 'channelId' in trigger ? trigger.channelId : null;
  return planNotice({
    ...noticeOf(request),
    data: content.data ?? {},
    channel: typeof channel === 'string' ? channel : undefined,
    buttons: content.categoryIdentifier ?? undefined,
  });
}
