// Notifications, as Android keeps and shows them for the app.
import type { KeptNotices, PhoneNotice, Pressed } from '../messages';
import { answers, on } from './host';
import { isInFront } from './modules';
import { permission } from './permissions';
import { setTimeout } from './timers';
import type { NativeModule } from './watched';

/** A touch on the notification itself. */
const TOUCHED = 'expo.modules.notifications.actions.DEFAULT';
/** The app has so long to decide about a notification. */
const DECISION_MS = 3000;

interface Content {
  title?: string | null;
  body?: string | null;
  data?: object;
  categoryIdentifier?: string | null;
}

interface Trigger {
  type: 'date' | 'channel';
  timestamp?: number;
  channelId?: string;
}

interface Behavior {
  shouldShowBanner: boolean;
  shouldShowList: boolean;
  shouldPlaySound: boolean;
}

type Emit = (module: string, event: string, payload: unknown) => void;

/** `pressed` is what opened the app. */
export function createNotifications(appName: string, emit: Emit, kept?: KeptNotices, pressed?: Pressed) {
  // The kept lists are pairs of id and value, as `keep` writes them. Without any, the maps begin
  // empty.
  const planned = new Map(kept?.planned);
  const shown = new Map(kept?.shown);
  const buttons = new Map(kept?.buttons);
  /** Those about which the app decides. */
  const arriving = new Map<string, PhoneNotice>();
  const { isGranted, get, request } = permission(
    `Allow ${appName} to send you notifications?`,
    'Allow',
    kept?.allowed,
  );
  let badge = kept?.badge ?? 0;

  // Without the permission a notice vanishes silently, and the caller isn't told.
  const show = (notice: PhoneNotice) => void (isGranted() && shown.set(notice.id, notice));

  function arrive(sent: PhoneNotice) {
    const notice = { ...sent, arrivedAt: Date.now(), rings: true };
    // In the background nobody is asked: a notice with a title or a body is shown directly, and
    // one that carries only data leaves no trace.
    if (!isInFront()) return notice.title || notice.body ? show(notice) : undefined;
    emit('ExpoNotificationsEmitter', 'onDidReceiveNotification', describe(notice));
    // With the app in front, a pushed message is only announced. Just the app's own notices wait
    // for a decision.
    if (notice.isMessage) return;
    arriving.set(notice.id, notice);
    // Without a decision in time the notice is dropped and never shown, and a later answer from
    // the app fails.
    setTimeout(() => arriving.delete(notice.id), DECISION_MS);
    const notification = describe(notice);
    emit('ExpoNotificationsHandlerModule', 'onHandleNotification', { id: notice.id, notification });
  }

  function plan(notice: PhoneNotice, at: number) {
    planned.set(notice.id, { ...notice, at });
    setTimeout(() => {
      // Timers aren't cancelled, so each one checks that its plan still holds. If an id planned
      // for 1000 is planned again for 2000, the first timer finds 2000 and does nothing. A
      // cancelled plan is gone from the map, which stops it as well.
      if (planned.get(notice.id)?.at !== at) return;
      planned.delete(notice.id);
      arrive(notice);
    }, at - Date.now());
  }
  // Timers don't outlast a run, so each kept plan gets a new one. If its time went by meanwhile,
  // the delay is negative.
  for (const notice of [...planned.values()]) plan(notice, notice.at ?? 0);

  /** What the app hears of it. Null when there is nothing to press. */
  function press({ title, button, text }: Pressed): object | null {
    // Notices are found by their title, as a person would find them; of several with the same
    // title, the one first in the map is taken.
    const notice = [...shown.values()].find((one) => one.title === title);
    const pressed = buttons.get(notice?.category ?? '')?.find(({ buttonTitle }) => buttonTitle === button);
    // A button that the notice's category doesn't have counts as nothing to press. Without a
    // button, the touch is on the notice itself.
    if (!notice || (button && !pressed)) return null;
    // A touch takes the notification away, a button leaves it there.
    if (!pressed) shown.delete(notice.id);
    // The text goes along only for a button that takes input, and is empty if none was given.
    // Spreading a missing value adds no key.
    const written = pressed?.textInput && { userText: text ?? '' };
    return { notification: describe(notice), actionIdentifier: pressed?.identifier ?? TOUCHED, ...written };
  }
  // Has to come after `shown` and `buttons` are filled, since `press` searches both. No event is
  // sent for it: the app asks for it with `getLastNotificationResponse`.
  let lastResponse = pressed ? press(pressed) : null;

  answers.notices = () => ({ planned: [...planned.values()], shown: [...shown.values()], badge });
  answers.pressNotice = (what) => {
    const response = press(what);
    if (!response) return false;
    lastResponse = response;
    emit('ExpoNotificationsEmitter', 'onDidReceiveNotificationResponse', response);
    return true;
  };
  on.push = ({ data }) => {
    const { title = '', message: body = '', tag, categoryId: category, channelId: channel } = data;
    // Messages with the same tag share an id, so a newer one replaces the older among those shown.
    const id = tag ?? `message ${Date.now()}`;
    arrive({ id, title, body, data, category, channel, isMessage: true });
  };

  const modules: Record<string, NativeModule> = {
    ExpoBadgeModule: {
      getBadgeCountAsync: async () => badge,
      async setBadgeCountAsync(count: number) {
        badge = count;
        return true;
      },
    },
    ExpoNotificationCategoriesModule: {
      setNotificationCategoryAsync: async (id, actions) => void buttons.set(id, actions),
    },
    ExpoNotificationChannelManager: { setNotificationChannelAsync: async () => null },
    ExpoNotificationPermissionsModule: {
      getPermissionsAsync: () => get().then(asAndroidSays),
      requestPermissionsAsync: () => request().then(asAndroidSays),
    },
    ExpoNotificationPresenter: {
      getPresentedNotificationsAsync: async () => [...shown.values()].map(describe),
      dismissNotificationAsync: async (id) => void shown.delete(id),
      dismissAllNotificationsAsync: async () => shown.clear(),
    },
    ExpoNotificationScheduler: {
      getAllScheduledNotificationsAsync: async () =>
        [...planned.values()].map((notice) => describe(notice).request),
      async scheduleNotificationAsync(id: string, content: Content, trigger: Trigger | null) {
        const { title, body, data = {}, categoryIdentifier } = content;
        const notice = {
          id,
          title: title ?? '',
          body: body ?? '',
          data,
          category: categoryIdentifier ?? undefined,
          channel: trigger?.channelId,
        };
        // Without a time, which includes a trigger that names just a channel, the notice arrives
        // at once.
        if (!trigger?.timestamp) arrive(notice);
        // What should have come before never comes.
        else if (trigger.timestamp < Date.now()) planned.delete(id);
        else plan(notice, trigger.timestamp);
        return id;
      },
      cancelScheduledNotificationAsync: async (id) => void planned.delete(id),
      cancelAllScheduledNotificationsAsync: async () => planned.clear(),
    },
    ExpoNotificationsEmitter: {
      getLastNotificationResponse: () => lastResponse,
      clearLastNotificationResponse() {
        lastResponse = null;
      },
    },
    ExpoNotificationsHandlerModule: {
      async handleNotificationAsync(id: string, behavior: Behavior) {
        const notice = arriving.get(id);
        // Each notice can be decided once. A second answer finds nothing, just like one after the
        // three seconds.
        if (!notice) throw new Error(`Failed to handle notification ${id}, it has already been handled.`);
        arriving.delete(id);
        const { shouldShowBanner, shouldShowList, shouldPlaySound } = behavior;
        // If the app wants neither banner nor list, the notice isn't kept at all. Between the two
        // no difference is made; the sound is noted in `rings`.
        if (shouldShowBanner || shouldShowList) show({ ...notice, rings: shouldPlaySound });
      },
    },
    ExpoPushTokenManager: {
      getDevicePushTokenAsync: async () => 'token-of-this-phone',
      unregisterForNotificationsAsync: async () => null,
    },
    NotificationsServerRegistrationModule: { getRegistrationInfoAsync: async () => null },
  };

  // A function, so that the state is taken when it is asked for. Notices still waiting for a
  // decision aren't kept.
  const keep = (): KeptNotices => ({
    planned: [...planned],
    shown: [...shown],
    buttons: [...buttons],
    badge,
    allowed: isGranted(),
  });
  return { modules, keep };
}

/** It counts those whom it hasn't asked yet among those who said no. */
const asAndroidSays = <T extends { status: string }>(answer: T): T =>
  answer.status === 'undetermined' ? { ...answer, status: 'denied' } : answer;

/** As the app is told of one. */
function describe(notice: PhoneNotice) {
  const { id, title, body, data, category, channel, at, arrivedAt = 0, isMessage } = notice;
  const channelId = channel ?? null;
  const remoteMessage = { notification: null, data };
  // A planned notice has a date trigger, one with only a channel has just that channel, and one
  // with neither has null. A push takes precedence over all of these in the next line.
  const time = at ? { type: 'date', value: at, repeats: false, channelId } : channel ? { channelId } : null;
  const trigger = isMessage ? { type: 'push', channelId, remoteMessage } : time;
  // Pushed data stays an object, while the data of local notices travels as a JSON string under
  // another key.
  const carried = isMessage ? { data } : { dataString: JSON.stringify(data) };
  const content = { title, body, categoryIdentifier: category, ...carried };
  return { date: arrivedAt, request: { identifier: id, trigger, content } };
}
