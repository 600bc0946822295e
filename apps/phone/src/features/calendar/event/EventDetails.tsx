/*
 * Shows what is known of one event inside its sheet: time, calendar, place, guests, the user's
 * answer and notes, with the possible actions below. A part without data is left out. Answering,
 * editing, asking and deleting are passed to the caller through callbacks; only opening the place
 * or the event's own link is done here. The helpers at the bottom put together the line for the
 * calendar and the line for each guest.
 */
import { eventSpan } from '@ruvo/client/time/day-layout';
import { isRecurring } from '@ruvo/client/time/event-series';
import type { Attendee, Calendar, CalendarEvent } from '@ruvo/protocol/time/calendar';
import type { RsvpBody } from '@ruvo/protocol/time/calendar-bodies';
import { StyleSheet, View } from 'react-native';
import { Target } from '#/design/buttons/Target';
import { Segmented } from '#/design/fields/Segmented';
import { SheetOption } from '#/design/overlays/SheetOption';
import { Dot } from '#/design/status/Dot';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { openLink } from '#/features/connections/open-link';
import { joined, named } from '#/i18n/joined';
import { tr, trf, trn } from '#/i18n/lookup';
import { openPlace } from './open-place';
import { whenOf } from './when-of';

interface EventActions {
  onRsvp: (response: RsvpBody['response']) => void;
  onEdit: () => void;
  onAsk: () => void;
  onDelete: () => void;
}

interface EventDetailsProps extends EventActions {
  event: CalendarEvent;
  /** The one that holds it, if it is known. */
  calendar?: Calendar;
}

/**
 * Also decides whether there is an option to open the event elsewhere: a provider without an entry
 * gives undefined, and the option is left out even if the event has a link.
 */
const PROVIDERS = new Map([
  ['google', 'Google Calendar'],
  ['microsoft', 'Outlook'],
  ['caldav', 'iCloud'],
]);

/**
 * The values are passed to onRsvp as they stand. While the user hasn't answered, the response
 * "needsAction" matches none of them, so no segment is chosen.
 */
const ANSWERS = [
  { value: 'accepted', label: 'Yes' },
  { value: 'tentative', label: 'Maybe' },
  { value: 'declined', label: 'No' },
] as const;

/**
 * Limits the names, not the count: with 12 guests the heading says 12 and the first 8 are listed.
 */
const GUESTS_SHOWN = 8;

/** How much of an event's title stands above it. */
export const TITLE_MAX = 120;

export function EventDetails({ event, calendar, onRsvp, onEdit, onAsk, onDelete }: EventDetailsProps) {
  // The full title is repeated here only if it was cut above: with 120 characters it isn't, with
  // 121 it is.
  const { title, allDay, location, attendees, notes, htmlLink, editable } = event;
  const { start, end } = eventSpan(event);
  // Without an entry for the user, or if that entry is the organizer's, there is no question
  // whether they are going.
  const self = attendees.find((guest) => guest.self);
  const provider = PROVIDERS.get(event.provider);
  // The box around the dot is as high as one line of the scaled text: a line height of 20 at a
  // scale of 1.5 makes 30, so the dot stays level with the first line. useFontScale is a hook
  // called within the markup, so it must stay outside the conditional parts. Edit and Delete need
  // an editable event; the answer doesn't, as one can reply to an event one can't change.
  return (
    <View style={styles.details}>
      {title.length > TITLE_MAX ? (
        <Text selectable style={type.body}>
          {verbatim(title)}
        </Text>
      ) : null}
      <View style={styles.facts}>
        <View style={styles.when}>
          <View
            style={[styles.dot, { height: type.body.lineHeight * useFontScale(Number.POSITIVE_INFINITY) }]}
          >
            <Dot tone="accent" />
          </View>
          <Text style={styles.time}>{verbatim(whenOf({ start, end, allDay }))}</Text>
        </View>
        {calendar ? <Text style={styles.calendar}>{verbatim(calendarLine(event, calendar))}</Text> : null}
        {location ? (
          <Target
            role="link"
            label={verbatim(named(tr('Location'), location))}
            hitSlop={{ top: 12, bottom: 12 }}
            style={styles.link}
            onPress={() => openPlace(location)}
          >
            <Text style={styles.place}>{verbatim(location)}</Text>
          </Target>
        ) : null}
      </View>
      {attendees.length > 0 ? (
        <View style={styles.guests}>
          <Text role="heading" aria-level={3} style={styles.count}>
            {verbatim(trn(attendees.length, 'one:{n} guest|other:{n} guests'))}
          </Text>
          {attendees.slice(0, GUESTS_SHOWN).map((guest) => (
            <Text key={guest.email} style={type.body}>
              {verbatim(guestLine(guest))}
            </Text>
          ))}
        </View>
      ) : null}
      {self && !self.organizer ? (
        <Segmented
          acts
          label="Going?"
          options={ANSWERS}
          value={ANSWERS.find(({ value }) => value === event.myResponse)?.value}
          onChange={onRsvp}
        />
      ) : null}
      {notes ? (
        <Text selectable style={type.body}>
          {verbatim(notes)}
        </Text>
      ) : null}
      <View style={styles.hairline} />
      <View style={styles.options}>
        {editable ? <SheetOption icon="create-outline" label="Edit" onPress={onEdit} /> : null}
        <SheetOption icon="sparkles-outline" label="Ask Ruvo" onPress={onAsk} />
        {htmlLink && provider ? (
          <SheetOption
            icon="open-outline"
            label={verbatim(trf('Open in {provider}', { provider }))}
            onPress={() => openLink(htmlLink)}
          />
        ) : null}
        {editable ? (
          <SheetOption icon="trash-outline" label="Delete" tone="danger" onPress={onDelete} />
        ) : null}
      </View>
    </View>
  );
}

/**
 * Other states have no entry, so a lookup for them gives undefined.
 */
const SYNC = new Map([
  ['pending', 'Saving…'],
  ['error', 'Not saved'],
]);

/**
 * For a repeating event in "Work" that is being saved, the parts are "Work", "Repeats" and
 * "Saving…", in this order. For a single event the second part is false.
 */
const calendarLine = (event: CalendarEvent, { name }: Calendar) =>
  joined(name, isRecurring(event) && tr('Repeats'), tr(SYNC.get(event.syncState)));

/**
 * An empty name falls back to the address, hence || and not ??. A guest who hasn't answered gets
 * no word for it; any other response is itself the key for its translation.
 */
const guestLine = ({ name, email, organizer, response }: Attendee) =>
  joined(name || email, organizer && tr('organizer'), response !== 'needsAction' && tr(response));

/**
 * The options are pulled up by space(3) against the gap of space(5) between the parts, so they
 * stand closer to the hairline. The link is aligned to the start, which keeps it as wide as its
 * words instead of the whole row.
 */
const styles = themed(() =>
  StyleSheet.create({
    details: { gap: space(5) },
    facts: { gap: space(1) },
    when: { flexDirection: 'row', gap: space(2) },
    // In the middle of the first line.
    dot: { justifyContent: 'center' },
    time: { ...type.body, flex: 1 },
    // Under the words beside the dot.
    calendar: { ...type.small, marginStart: space(4) },
    link: { alignSelf: 'flex-start', marginStart: space(4), borderRadius: radius.xs },
    place: { ...type.body, color: colors.accentStrong },
    guests: { gap: space(1) },
    count: { ...type.tiny },
    hairline: { height: borderW, backgroundColor: colors.hairline },
    options: { marginTop: -space(3) },
  }),
);
