import {
  ALL_CATEGORIES,
  categoryId,
  NOTICE_ACTIONS,
  type NoticeAction,
} from '@ruvo/client/time/time-notices';
import { tr } from '#/i18n/lookup';
import { setNoticeButtons } from '#/platform/notifications';

const TITLES: Record<NoticeAction, string> = { snooze: 'Snooze 10 min', join: 'Join', done: 'Done' };

const buttonsOf = (actions: readonly NoticeAction[]) =>
  actions.map((action) => ({ id: NOTICE_ACTIONS[action], title: tr(TITLES[action]) }));

let ready: Promise<unknown> | undefined;

/** Settles once the phone knows the buttons of events and todos. A reminder that comes without them still comes. */
export function buttonsReady(): Promise<unknown> {
  ready ??= Promise.all(
    ALL_CATEGORIES.map((actions) =>
      setNoticeButtons(categoryId(actions), buttonsOf(actions)).catch(() => {}),
    ),
  );
  return ready;
}
