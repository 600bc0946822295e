/*
 * Applies a patch to the one settings object in the time store and sends it to the server, through
 * the same edit lines that rows use. The caller learns only whether it was saved.
 */
import type { CalendarSettings } from '@ruvo/protocol/time/calendar';
import type { CalendarSettingsPatch } from '@ruvo/protocol/time/calendar-bodies';
import { ostrel } from '#/state/connection/ostrel';
import { createEditLines } from './edit-lines';
import { sureRequest } from './sure-request';
import { reloadEventsSoon, reloadStatusSoon } from './time-news';
import { dispatch, getTime } from './time-store';

const edit = createEditLines<CalendarSettings>({
  shown: () => getTime().settings,
  known: () => getTime().pendingSettings,
  // Settings can't be deleted, so null dispatches nothing.
  show: (_id, settings) => settings && dispatch({ t: 'settings.optimistic', settings }),
  confirm: (_id, settings) => settings && dispatch({ t: 'settings', settings }),
  rollback: () => dispatch({ t: 'settings.rollback' }),
  reload() {
    reloadStatusSoon();
    // They decide whether automations are among the events.
    reloadEventsSoon();
  },
});

/** Gives whether they were saved. */
export async function setCalendarSettings(patch: CalendarSettingsPatch): Promise<boolean> {
  const outcome = await edit('settings', {
    apply: (settings) => settings && { ...settings, ...patch },
    // The look yields undefined, so after a lost answer the patch is sent again, which is harmless
    // because it sets the same values.
    send: () =>
      sureRequest(
        () => ostrel.time.updateSettings(patch),
        async () => void (await ostrel.time.calendarStatus()),
      ),
  });
  return outcome !== null;
}
