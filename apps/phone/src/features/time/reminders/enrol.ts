/*
 * Registers the owner of time notices, whose methods are looked up at each call.
 */
import { ownNotices } from '#/features/notices/notice-owners';
import { timeNoticeOwner } from './time-notice-owner';

export function enrolReminders() {
  ownNotices({
    shows: (notice) => timeNoticeOwner.shows(notice),
    answer: (answer) => timeNoticeOwner.answer(answer),
  });
}
