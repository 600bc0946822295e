import type { Calendar } from '@ruvo/protocol/time/calendar';
import type { CalendarPatch } from '@ruvo/protocol/time/calendar-bodies';
import { toast } from '#/design/overlays/toast';
import { errorText } from '#/features/time/error-text';
import { sureRequest } from '#/features/time/sure-request';
import { loadStatus } from '#/features/time/time-loads';
import { dispatch, getTime } from '#/features/time/time-store';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';

const calendarOf = (id: string) => getTime().calendars.find((calendar) => calendar.id === id);

const show = (id: string, change: Partial<Calendar>) => {
  const calendar = calendarOf(id);
  if (calendar) dispatch({ t: 'calendar', calendar: { ...calendar, ...change } });
};

/** Requests go one after the other, so that the last press counts. */
let last: Promise<unknown> = Promise.resolve();

/** Shows the change at once, and takes back just that if the server refuses it. */
export function patchCalendar({ id, visible }: Calendar, patch: CalendarPatch): Promise<void> {
  const account = accountSignal();
  const formerDefault = getTime().calendars.find(({ isDefault }) => isDefault);
  show(id, patch);
  const done = last.then(async () => {
    if (account.aborted) return;
    try {
      const saved = await sureRequest(
        () => ostrel.time.updateCalendar(id, patch),
        async () => void (await ostrel.time.calendarStatus()),
      );
      // What has been pressed since then is still on its way.
      if (!account.aborted && last === done) show(id, saved);
    } catch (error) {
      if (account.aborted) return;
      if (patch.visible !== undefined && calendarOf(id)?.visible === patch.visible) show(id, { visible });
      if (patch.isDefault && calendarOf(id)?.isDefault) {
        show(id, { isDefault: false });
        if (formerDefault) show(formerDefault.id, { isDefault: true });
      }
      toast(errorText(error), 'alert-circle');
      // The former default may itself have been refused.
      if (last === done) void loadStatus();
    }
  });
  last = done;
  return done;
}
