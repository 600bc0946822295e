/*
 * Lays out the calendar tab: a title with buttons, the switch between today's list and the
 * calendar, and the event sheet over either. The view, the shown day and the start of the week are
 * turned into a span here, and this one span drives the loading, the title and CalendarMode. Mode
 * and view are read from the shared calendar state, which the controls further down write to.
 */
import { type ViewRange, viewRange } from '@ruvo/client/time/calendar-views';
import { addMinutes } from '@ruvo/client/time/days';
import { viewTitle } from '@ruvo/client/time/time-formats';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Segmented } from '#/design/fields/Segmented';
import { TabHeader } from '#/design/headers/TabHeader';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { useStatus } from '#/features/time/calendar-status';
import { clock } from '#/platform/clock';
import { CalendarMode } from './CalendarMode';
import { setCalendar, useCalendar } from './calendar-state';
import { EventSheet } from './event/EventSheet';
import { closeEvent, openEvent, useOpenEvent } from './event/open-event';
import { useReopening } from './event/useReopening';
import { HeaderButtons } from './HeaderButtons';
import { LoadFailureRow } from './LoadFailureRow';
import { nextStart } from './new-event';
import { RangeTitle } from './RangeTitle';
import { useShownDay, useToday } from './shown-day';
import { TodayList } from './today/TodayList';
import { showEventById, useCalendarLinks } from './useCalendarLinks';
import { useTimeLoads } from './useTimeLoads';

const MODES = [
  { value: 'today', label: 'Today' },
  { value: 'calendar', label: 'Calendar' },
] as const;

/** The day's todos, and the calendar. */
export function CalendarScreen() {
  const mode = useCalendar((state) => state.mode);
  const view = useCalendar((state) => state.view);
  const day = useShownDay();
  const today = useToday();
  const { weekStart, defaultDurationMin } = useStatus(({ settings }) => settings);
  // In another time zone, the same days begin at other times.
  const limits = useEachSecond(true, () => JSON.stringify(viewRange(view, day, weekStart)));
  // Two equal spans are still two objects, but their text is the same. Comparing the text keeps
  // the range's identity until a limit really moves, so that the loads and memos below don't start
  // over.
  const range = useMemo(() => JSON.parse(limits) as ViewRange, [limits]);
  const isInFront = useScreenFocused();
  const target = useOpenEvent((open) => open.target);
  // Called in both modes, so the calendar's span is handed over even while Today is shown.
  useTimeLoads(range);
  useReopening(isInFront);
  useCalendarLinks();

  const addEvent = () => {
    // The default duration sets the end: a start at 14:00 with 30 minutes ends at 14:30.
    const start = nextStart(day, clock.now());
    openEvent({ kind: 'new', start, end: addMinutes(start, defaultDurationMin) });
  };
  // When the title already reads "Today", isToday is false, or the word would be spoken twice. The
  // sheet gets no target while another screen is in front; the target itself is kept.
  return (
    <View style={styles.screen}>
      <TabHeader
        largeTitle={false}
        titleNode={
          <RangeTitle isToday={mode === 'calendar' && view === 'day' && day === today}>
            {mode === 'today' ? 'Today' : verbatim(viewTitle(view, range.days, undefined, true, clock.now()))}
          </RangeTitle>
        }
        right={<HeaderButtons onAdd={addEvent} />}
      />
      <View style={styles.modes}>
        <Segmented label="Show" options={MODES} value={mode} onChange={(mode) => setCalendar({ mode })} />
        <LoadFailureRow />
      </View>
      {mode === 'today' ? <TodayList onOpenEvent={showEventById} /> : <CalendarMode {...range} />}
      <EventSheet target={isInFront ? target : null} onClose={closeEvent} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  modes: { gap: space(2), paddingHorizontal: space(4), paddingBottom: space(2) },
});
