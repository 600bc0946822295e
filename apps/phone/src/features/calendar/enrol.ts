import { onSignOut } from '#/state/registries';
import { resetCalendar } from './calendar-state';
import { resetOpenEvent } from './event/open-event';

export const enrolCalendar = () =>
  onSignOut(function forgetCalendar() {
    resetOpenEvent();
    resetCalendar();
  });
