/*
 * Draws the calendar's controls above one of three bodies: a month, a list, or a grid of hours
 * that serves the day, three-day and week views. The parent passes the span as props, and the
 * hooks at the bottom cut the stored events and planned runs down to it before the body gets them.
 * The controls don't change the span themselves: they write the view or the anchor into the shared
 * calendar state, and a new span comes back from the parent. Meanwhile useFolding is fed the
 * measured heights and gives back the styles that the controls, the days and the grid take.
 */
import { CAL_VIEWS, type CalendarView, shiftAnchor, type ViewRange } from '@ruvo/client/time/calendar-views';
import { dayKey } from '@ruvo/client/time/days';
import type { AutomationOccurrence } from '@ruvo/protocol/time/automations';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { type Href, router } from 'expo-router';
import { useCallback, useMemo, useRef } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { haptics } from '#/design/buttons/haptic';
import { Segmented } from '#/design/fields/Segmented';
import { space } from '#/design/theme';
import { automations } from '#/features/time/automations';
import { useStatus } from '#/features/time/calendar-status';
import { useAreLoaded } from '#/features/time/event-windows';
import { events } from '#/features/time/events';
import { plannedRuns } from '#/features/time/planned-runs';
import { visibleEvents } from '#/features/time/visible-events';
import { ConnectRow } from './ConnectRow';
import { setCalendar, useCalendar } from './calendar-state';
import { openEvent } from './event/open-event';
import { useScopeAsk } from './event/useScopeAsk';
import { TimeGrid } from './grid/TimeGrid';
import { moveEvent } from './move-event';
import { PageRow } from './PageRow';
import { QuickAdd } from './QuickAdd';
import { settleGhost } from './settle-ghost';
import { useShownDay } from './shown-day';
import { useSuggestedTimes } from './suggested-times';
import { LEAST_HEIGHT, useFolding } from './useFolding';
import { AgendaView } from './views/AgendaView';
import { MonthView } from './views/MonthView';

/**
 * As a Record over CalendarView, this fails to compile when a view is added to that type without a
 * label.
 */
const VIEW_LABELS: Record<CalendarView, string> = {
  day: 'Day',
  '3day': '3 days',
  week: 'Week',
  month: 'Month',
  agenda: 'List',
};
/**
 * The segments stand in the order of CAL_VIEWS. Built once for the module, the options are the
 * same array in each render.
 */
const VIEWS = CAL_VIEWS.map((value) => ({ value, label: VIEW_LABELS[value] }));

/**
 * The haptics aren't awaited, so the sheet opens without waiting for them.
 */
const openNew = (start: number, end: number) => {
  void haptics.tap();
  openEvent({ kind: 'new', start, end });
};
const open = (event: CalendarEvent) => openEvent({ kind: 'event', event });
/** What was sought in a month, which has no hours, is forgotten. */
const turnTo = (view: CalendarView, more = {}) => setCalendar({ view, sought: null, ...more });
/**
 * Reached from the month and from the grids of several days. The day is stored as a date key
 * rather than a timestamp, so it names the same date after a change of time zone.
 */
const openDay = (day: number) => turnTo('day', { anchor: dayKey(day) });
/**
 * The id becomes a single segment of the path, so it is encoded: an id "a/b" goes in as "a%2Fb"
 * and can't split the route.
 */
const openRun = ({ automationId }: AutomationOccurrence) =>
  router.navigate(`/automations/${encodeURIComponent(automationId)}` as Href);

/** The events of some days, in one of five views. */
export function CalendarMode({ days, from, to }: ViewRange) {
  const view = useCalendar((state) => state.view);
  // The month view takes its month from this day, and a turned page is counted from it, not from
  // the start of the span.
  const day = useShownDay();
  const shown = useEvents(from, to);
  const isKnown = useIsKnown(from, to);
  // A failure ends the loading state though the span is still unknown; otherwise the row would go
  // on showing a load that has already ended. The views still get isKnown as false, so they can
  // tell an empty span from one that was never loaded.
  const hasFailed = events.use(({ failure }) => failure !== null);
  const isLoading = !isKnown && !hasFailed;
  const ghosts = useSuggestedTimes((times) => times);
  // A suggestion counts only if it starts within the span. Together with the events it decides
  // whether the day view invites: that takes a known day with no events and no suggestion.
  const hasGhosts = ghosts.some(({ start }) => isBetween(Date.parse(start), from, to));
  const { workStart, workEnd, workDays } = useStatus(({ settings }) => settings);
  const occurrences = usePlannedRuns(from, to);
  // Day, 3day and week share TimeGrid. Since the view is its key, going from one to another builds
  // a new grid, and nothing it keeps in its own state is carried over.
  const hasHours = view !== 'month' && view !== 'agenda';
  const folding = useFolding(hasHours);
  const { ask, node } = useScopeAsk();
  // Keeps its identity while ask does, so the grid isn't handed a new onMove with each render. The
  // ask and the node drawn last below come from the same hook.
  const move = useCallback(
    (event: CalendarEvent, start: number, end: number) => void moveEvent(event, { start, end }, ask),
    [ask],
  );

  // Each onLayout reports one measure to folding: the whole height, that of the controls, where
  // the view switch begins and where the page row ends. If hours.room is above 0, the days get it
  // as a negative bottom margin: with a room of 120 they are laid out 120 taller than the space
  // left to them, and CUT hides what hangs over. With no room, the web scrolls the whole column
  // instead.
  return (
    <View
      onLayout={folding.measure(({ height }) => ({ whole: height }))}
      style={[styles.mode, folding.hours.room > 0 ? CUT : SCROLLS]}
    >
      <Animated.View
        onLayout={folding.measure(({ height }) => ({ controls: height - PADDING }))}
        style={[styles.controls, folding.controls]}
      >
        <Animated.View
          // Whoever gets there by keyboard sees it.
          onFocus={folding.unfold}
          style={[styles.control, folding.faded, folding.isFolded && styles.folded]}
        >
          <QuickAdd />
        </Animated.View>
        <View onLayout={folding.measure(({ y }) => ({ above: y }))} style={styles.control}>
          <Segmented label="View" options={VIEWS} value={view} onChange={(view) => turnTo(view)} />
        </View>
        <View onLayout={folding.measure(({ y, height }) => ({ end: y + height }))} style={styles.control}>
          <PageRow
            isLoading={isLoading}
            onTurn={(n) => setCalendar({ anchor: dayKey(shiftAnchor(view, day, n)) })}
          />
        </View>
        <ConnectRow
          onFocus={folding.unfold}
          style={[styles.control, folding.faded, folding.isFolded && styles.folded]}
        />
      </Animated.View>
      <Animated.View style={[styles.days, { marginBottom: -folding.hours.room }, folding.days]}>
        {view === 'month' ? (
          <MonthView
            days={days}
            month={new Date(day).getMonth()}
            events={shown}
            isKnown={isKnown}
            onPickDay={openDay}
          />
        ) : null}
        {view === 'agenda' ? (
          <AgendaView days={days} events={shown} isKnown={isKnown} isLoading={isLoading} onOpen={open} />
        ) : null}
        {hasHours ? (
          <TimeGrid
            key={view}
            days={days}
            events={shown}
            occurrences={occurrences}
            ghosts={ghosts}
            workStart={workStart}
            workEnd={workEnd}
            workDays={workDays}
            invites={view === 'day' && isKnown && shown.length === 0 && !hasGhosts}
            onOpen={open}
            onOpenOccurrence={openRun}
            onOpenGhost={settleGhost}
            onCreate={openNew}
            onMove={move}
            onSelectDay={view === 'day' ? undefined : openDay}
            folding={folding.hours}
          />
        ) : null}
      </Animated.View>
      {node}
    </View>
  );
}

/**
 * The filter runs again only when the rows, the calendars, the setting or the span change. The
 * memo compares the rows by identity, so a change shows only if the store replaces the collection;
 * one altered in place would go unnoticed here.
 */
function useEvents(from: number, to: number): CalendarEvent[] {
  const all = events.use(({ rows }) => rows);
  const calendars = useStatus((status) => status.calendars);
  const showDeclined = useStatus(({ settings }) => settings.showDeclined);
  return useMemo(
    () => visibleEvents(all.values(), { calendars, showDeclined }, [from, to]),
    [all, calendars, showDeclined, from, to],
  );
}

/** Those of an automation that was just deleted go with it. */
function usePlannedRuns(from: number, to: number): readonly AutomationOccurrence[] {
  const isShown = useStatus(({ settings }) => settings.showAiLayer);
  const runs = plannedRuns.use(({ rows }) => rows);
  const { rows: known, isLoaded } = automations.use((state) => state);
  return useMemo(() => {
    // Until the automations are loaded, a missing one proves nothing, so its runs stay. Without
    // this check, runs that arrive first would be hidden until the automations follow.
    const isThere = ({ automationId }: AutomationOccurrence) => !isLoaded || known.has(automationId);
    return isShown
      ? [...runs.values()].filter((run) => isBetween(Date.parse(run.at), from, to) && isThere(run))
      : [];
  }, [isShown, runs, known, isLoaded, from, to]);
}

/** Whether the server has said which events there are. With each of its news they are asked for anew: that hides nothing. */
function useIsKnown(from: number, to: number): boolean {
  const isLoaded = useAreLoaded(from, to);
  // Remembers the last span that was loaded, and only that one. Say [100, 200] was loaded: while
  // it is fetched again, isLoaded is false but the span still matches, so it stays known. After a
  // turn to [200, 300] the answer is false until that span is loaded too.
  const known = useRef<readonly number[]>([]);
  if (isLoaded) known.current = [from, to];
  // Before the first load the list is empty, and undefined equals no number, so the answer is
  // false.
  return known.current[0] === from && known.current[1] === to;
}

/**
 * The end is left out, so that what starts exactly at the border of two adjoining spans belongs to
 * the later one alone: from 100 to 200, 100 is in and 200 is not.
 */
const isBetween = (time: number, from: number, to: number) => time >= from && time < to;

/** Where hardly any height is left for the days, the controls scroll away with them. */
const SCROLLS = Platform.OS === 'web' && ({ overflowY: 'auto' } as object);
/** What is drawn beyond the end is out of sight, and no reason to scroll. */
const CUT: object = { overflow: Platform.OS === 'web' ? 'clip' : 'hidden' };
/**
 * Used twice: as the bottom padding of the controls and as what is taken off their measured
 * height. Both must stay the same value, or folding would reckon with a wrong height.
 */
const PADDING = space(1);

/**
 * Two controls share a line only where both bases of 330 and the gap fit between the side
 * paddings; otherwise each grows to fill a line of its own. A folded control takes no touches but
 * stays mounted, so that focus can still reach it and unfold it.
 */
const styles = StyleSheet.create({
  mode: { flex: 1 },
  days: { flex: 1, minHeight: LEAST_HEIGHT },
  // Two stand side by side where there is room: on a phone that lies on its side, the days need the height.
  controls: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space(2),
    paddingHorizontal: space(4),
    paddingBottom: PADDING,
  },
  control: { flexGrow: 1, flexShrink: 1, flexBasis: 330 },
  folded: { pointerEvents: 'none' },
});
