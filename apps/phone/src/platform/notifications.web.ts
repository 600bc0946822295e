// Browsers show none of the app's notifications.
import type { Notice, NoticeButton, NoticeChannel, NoticePlan } from './notice';

/**
 * Resolves although nothing is planned, so callers can await it as on a phone.
 */
export async function planNotice(_plan: NoticePlan): Promise<void> {}

export const plannedNotices = async (): Promise<Notice[]> => [];

export async function cancelNotice(_id: string): Promise<void> {}

/**
 * An empty list, not a failure: callers can loop over it unchecked.
 */
export const shownNotices = async (): Promise<Notice[]> => [];

export async function dismissNotice(_id: string): Promise<void> {}

/**
 * Stays 0 whatever count was set, since setBadgeCount keeps nothing.
 */
export const badgeCount = async (): Promise<number> => 0;

export async function setBadgeCount(_count: number): Promise<void> {}

export async function clearNotifications(): Promise<void> {}

export async function setNoticeChannel(_channel: NoticeChannel): Promise<void> {}

export async function setNoticeButtons(_id: string, _buttons: NoticeButton[]): Promise<void> {}
