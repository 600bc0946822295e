/*
 * Shows one calendar event from the live store, with the brief from the tool step filling in where
 * the event isn't known. The card's record, the undo state and the result of the lookup together
 * decide whether the event is deleted, has left the calendar or is still there, and this governs
 * the text and the buttons. After an undo, reload refreshes the stores that the card reads from.
 */
import { canJoin } from '@ruvo/client/time/event-reminders';
import type { TimeCard } from '@ruvo/client/time/time-cards';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { isText, type JsonRecord, listOf } from '@ruvo/protocol/values/json-record';
import { type Href, router } from 'expo-router';
import { Button } from '#/design/buttons/Button';
import { textOf, verbatim } from '#/design/text/verbatim';
import { openLink } from '#/features/thread/results/open-link';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { useStatus } from '#/features/time/calendar-status';
import { allEvents, events } from '#/features/time/events';
import { joined } from '#/i18n/joined';
import { trn } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { CardActions } from './CardActions';
import { eventTimeText } from './time-result';
import { UndoChip, useIsUndone } from './UndoChip';
import { eventLoss } from './undo-loss';
import { useNamedEvent } from './useNamedEvent';

interface EventCardProps {
  card: TimeCard;
  /** The event as it was then. */
  brief: JsonRecord;
  step: ToolStep;
}

/**
 * Makes undefined of anything that isn't a text, so that the ?? chains below move on to the next
 * source.
 */
const text = (value: unknown) => (isText(value) ? value : undefined);

/** Calendars elsewhere may name anything. */
const webLink = (link: unknown) => (isText(link) && /^https?:\/\//i.test(link) ? link : null);

/** One event, as the calendar has it now. */
export function EventCard({ card, brief, step }: EventCardProps) {
  const id = text(card.id);
  const isUndone = useIsUndone();
  const wasDeleted = card.deleted === true && !isUndone;
  // A deleted event isn't looked up. In the answer null means that the event is no longer there,
  // while undefined leaves it open, so only null may count as having left.
  const named = useNamedEvent(wasDeleted ? undefined : id);
  const event = named ?? undefined;
  const calendarId = event?.calendarId ?? brief.calendarId;
  const calendar = useStatus(({ calendars }) => calendars.find(({ id }) => id === calendarId));
  /** By somebody else, or with its calendar. */
  const hasLeft = named === null && !isUndone;
  // Gone in three cases: deleted and not undone, no longer on the calendar, or undone with no
  // event left, as after taking back a creation.
  const isGone = wasDeleted || hasLeft || (isUndone && card.deleted !== true && !event);

  // To take back a deletion destroys nothing.
  const findLoss = async () => (id && card.deleted !== true ? eventLoss(id, step) : null);

  function reload() {
    void allEvents.reload();
    if (id) events.hearOf(id);
  }

  const start = event?.start ?? text(brief.start);
  const end = event?.end ?? text(brief.end);
  // An all-day event goes by its startDate, with start as the fallback.
  const when = eventTimeText({
    start: event?.allDay ? (event.startDate ?? start) : start,
    end,
    allDay: event?.allDay ?? brief.allDay === true,
  });
  // A guest list in the brief wins over the live attendees, even an empty one, which gives 0 and
  // hides the count.
  const guests = Array.isArray(brief.guests) ? listOf(brief.guests).length : (event?.attendees.length ?? 0);
  // For an event that has left, this one sentence replaces the calendar, the guests and the sync
  // state.
  const about = hasLeft
    ? textOf('That event is no longer on your calendar')
    : joined(
        isGone && textOf('Deleted'),
        calendar?.name,
        guests > 0 && trn(guests, 'one:{n} guest|other:{n} guests'),
        (event?.syncState ?? brief.sync) === 'pending' && textOf('Syncing…'),
      );
  // Links come from the calendar's data, so only http and https ones become buttons; a link with
  // another scheme gives null and no button.
  const call = webLink(event?.conferenceUrl ?? brief.video);
  const page = webLink(event?.htmlLink);
  // Both times must be known, since canJoin weighs them against the present moment.
  const canCall =
    !isGone && call && start && end && canJoin({ conferenceUrl: call, start, end }, clock.now());
  return (
    <ResultCard
      icon="calendar-outline"
      iconColor={isGone ? undefined : (event?.color ?? calendar?.color ?? undefined)}
      title={verbatim(event?.title ?? text(brief.title) ?? textOf('Event'))}
      isGone={isGone}
      subtitle={when ? verbatim(when) : undefined}
    >
      <CardActions about={about}>
        {isText(card.changeId) && !isUndone && !hasLeft ? (
          <UndoChip changeId={card.changeId} after={reload} findLoss={findLoss} />
        ) : null}
        {event && page ? <OpenElsewhere event={event} link={page} /> : null}
        {id && !isGone ? (
          <Button
            kind="secondary"
            size="sm"
            title="Open"
            onPress={() => router.navigate(`/calendar?event=${encodeURIComponent(id)}` as Href)}
          />
        ) : null}
        {canCall ? <Button size="sm" title="Join" onPress={() => openLink(call)} /> : null}
      </CardActions>
    </ResultCard>
  );
}

const OpenElsewhere = ({ event, link }: { event: CalendarEvent; link: string }) => (
  <Button
    kind="ghost"
    size="sm"
    title={event.provider === 'microsoft' ? 'Open in Outlook' : 'Open in Google'}
    onPress={() => openLink(link)}
  />
);
