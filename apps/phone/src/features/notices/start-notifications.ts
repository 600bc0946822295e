import { tr } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { onForegroundChange } from '#/platform/foreground';
import type { NoticeChannel } from '#/platform/notice';
import { setNoticeButtons, setNoticeChannel } from '#/platform/notifications';
import { onNeedsYouSettled } from '#/state/chats/needs-you-settled';
import { onViewingChange, viewingSession } from '#/state/chats/viewing-session';
import { categoryButtons } from './notice-buttons';
import { ANDROID_CHANNELS } from './notice-kinds';
import { followPushToken } from './push';
import { clearDelivered, reconcileShown } from './shown-notices';

/** What is settled comes in bursts. */
const SETTLED_MS = 300;

/** Tells the phone how the app's notifications look, and keeps those that are shown true. Returns what ends it. */
export function startNotifications(): () => void {
  // A phone that refuses any of this shows notifications all the same.
  for (const [id, buttons] of Object.entries(categoryButtons()))
    void setNoticeButtons(id, buttons).catch(() => {});
  for (const channel of channels()) void setNoticeChannel(channel).catch(() => {});

  let settled = () => {};
  const clearViewed = () => {
    const chat = viewingSession();
    if (chat) void clearDelivered(chat);
  };
  const ends = [
    onNeedsYouSettled(() => {
      settled();
      settled = clock.after(SETTLED_MS, () => void reconcileShown());
    }),
    onViewingChange(clearViewed),
    onForegroundChange((isInFront) => isInFront && clearViewed()),
    followPushToken(),
  ];
  return () => {
    settled();
    for (const end of ends) end();
  };
}

const channels = (): NoticeChannel[] => [
  { id: ANDROID_CHANNELS.default, name: tr('Chats and reminders') },
  {
    id: ANDROID_CHANNELS.approvals,
    name: tr('Needs you'),
    description: tr('Approvals and chats waiting for your answer'),
    urgent: true,
  },
];
