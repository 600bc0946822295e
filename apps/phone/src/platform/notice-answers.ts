import { toMs } from '@ruvo/client/time-values';
import type { NotificationResponse } from 'expo-notifications';
import { keyValueStore } from './key-value-store';
import { ANSWERED_KEY, type NoticeAnswer } from './notice';
import { noticeOf } from './notice-of';

/** What the library calls a touch on the notification itself. */
const TOUCHED = 'expo.modules.notifications.actions.DEFAULT';

const answerOf = ({ notification, actionIdentifier, userText }: NotificationResponse): NoticeAnswer => ({
  key: `${notification.request.identifier} ${notification.date}`,
  notice: noticeOf(notification.request),
  at: toMs(notification.date),
  button: actionIdentifier === TOUCHED ? null : actionIdentifier,
  text: userText,
});

/** Begins with the answer that launched the app, or that came while nobody listened. */
export function onNoticeAnswer(listener: (answer: NoticeAnswer) => void): () => void {
  let isOver = false;
  let end = () => {};
  void (async () => {
    const answered = await keyValueStore.get(ANSWERED_KEY).catch(() => null);
    const library = await import('expo-notifications');
    if (isOver) return;
    const hear = (response: NotificationResponse) => {
      library.clearLastNotificationResponse();
      listener(answerOf(response));
    };
    const subscription = library.addNotificationResponseReceivedListener(hear);
    end = () => subscription.remove();

    const first = library.getLastNotificationResponse();
    if (!first) return;
    // Android brings a touch again when the app is opened from the list of recent apps. A button was pressed again: its
    // notification stays there until it has done its job.
    if (first.actionIdentifier === TOUCHED) {
      const mark = String(first.notification.date);
      if (mark === answered) return library.clearLastNotificationResponse();
      void keyValueStore.set(ANSWERED_KEY, mark).catch(() => {});
    }
    hear(first);
  })();
  return () => {
    isOver = true;
    end();
  };
}
