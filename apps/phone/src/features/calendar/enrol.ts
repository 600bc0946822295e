/*
 * On sign-out, clears the open event, calendar state, today's state and suggested times, so none
 * reach the next account.
 */
import { onSignOut } from '#/state/registries';
import { resetCalendar } from './calendar-state';
import { resetOpenEvent } from './event/open-event';
import { suggestTimes } from './suggested-times';
import { resetToday } from './today/today-state';

export const enrolCalendar = () =>
  onSignOut(function forgetCalendar() {
    resetOpenEvent();
    resetCalendar();
    resetToday();
    suggestTimes([]);
  });
