import { Platform } from 'react-native';
import { ownNotices } from '#/features/notices/notice-owners';
import { timeNoticeOwner } from './time-notice-owner';

export function enrolReminders() {
  // Browsers show no notifications.
  if (Platform.OS === 'web') return;
  ownNotices({
    shows: (notice) => timeNoticeOwner.shows(notice),
    answer: (answer) => timeNoticeOwner.answer(answer),
  });
}
