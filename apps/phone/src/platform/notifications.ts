import { createTurns } from '@ruvo/client/in-turn';
import type { Notice, NoticeButton, NoticeChannel, NoticePlan } from './notice';
import { noticeOf } from './notice-of';

/** Loaded only when needed, since loading it fails where the app runs without push. */
const library = () => import('expo-notifications');

export async function planNotice({ id, title, body, data, at, channel, buttons }: NoticePlan): Promise<void> {
  const { scheduleNotificationAsync, SchedulableTriggerInputTypes } = await library();
  const now = channel ? { channelId: channel } : null;
  await scheduleNotificationAsync({
    identifier: id,
    content: { title, body, data, categoryIdentifier: buttons, sound: 'default' },
    trigger: at ? { type: SchedulableTriggerInputTypes.DATE, date: at, channelId: channel } : now,
  });
}

/** Those whose time has not come. */
export const plannedNotices = async (): Promise<Notice[]> =>
  (await (await library()).getAllScheduledNotificationsAsync()).map(noticeOf);

export const cancelNotice = async (id: string): Promise<void> =>
  (await library()).cancelScheduledNotificationAsync(id);

/** Those that have arrived, and that nobody has touched or swiped away. */
export const shownNotices = async (): Promise<Notice[]> =>
  (await (await library()).getPresentedNotificationsAsync()).map(({ request }) => noticeOf(request));

export const dismissNotice = async (id: string): Promise<void> =>
  (await library()).dismissNotificationAsync(id);

/** The number on the app's icon. */
export const badgeCount = async (): Promise<number> => (await library()).getBadgeCountAsync();

export async function setBadgeCount(count: number): Promise<void> {
  await (await library()).setBadgeCountAsync(count);
}

/** Removes all notifications, planned and shown, what was pressed on them, and the number on the app's icon. */
export async function clearNotifications(): Promise<void> {
  const notifications = await library();
  await notifications.cancelAllScheduledNotificationsAsync();
  await notifications.dismissAllNotificationsAsync();
  await notifications.setBadgeCountAsync(0);
  notifications.clearLastNotificationResponse();
}

export async function setNoticeChannel({ id, name, description, urgent }: NoticeChannel): Promise<void> {
  const { AndroidImportance, setNotificationChannelAsync } = await library();
  const importance = urgent ? AndroidImportance.HIGH : AndroidImportance.DEFAULT;
  await setNotificationChannelAsync(id, { name, description, importance });
}

/** An iPhone that hears of several sets at once keeps only the last. */
const inTurn = createTurns();

/** Every button brings the app to the front. */
export function setNoticeButtons(id: string, buttons: NoticeButton[]): Promise<void> {
  const actions = buttons.map(({ id: identifier, title, destructive = false, field }) => ({
    identifier,
    buttonTitle: title,
    textInput: field && { submitButtonTitle: field.send, placeholder: field.placeholder },
    options: { opensAppToForeground: true, isDestructive: destructive },
  }));
  return inTurn(async () => {
    await (await library()).setNotificationCategoryAsync(id, actions);
  });
}
