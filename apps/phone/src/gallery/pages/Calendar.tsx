/*
 * Shows the calendar's views and an event with its form, all around SAMPLE_DAY and without an
 * account. viewRange gives each view its days, and the sample events are passed in beside them.
 * Handlers do nothing, so dragging or opening changes no data here; only the form keeps a draft of
 * its own.
 */
import { viewRange } from '@ruvo/client/time/calendar-views';
import { atMinutes } from '@ruvo/client/time/days';
import type { Calendar as CalendarRecord } from '@ruvo/protocol/time/calendar';
import { useState } from 'react';
import { View } from 'react-native';
import { EventDetails } from '#/features/calendar/event/EventDetails';
import { EventForm } from '#/features/calendar/event/EventForm';
import { draftOf } from '#/features/calendar/event/event-draft';
import { TimeGrid } from '#/features/calendar/grid/TimeGrid';
import { AgendaView } from '#/features/calendar/views/AgendaView';
import { MonthView } from '#/features/calendar/views/MonthView';
import { NewerInForm } from '#/features/shared/Newer';
import { Specimen } from '#/gallery/Specimen';
import { SAMPLE_DAY, SAMPLE_EVENTS, sampleEvent } from '#/gallery/sample-events';

const nothing = () => {};

/**
 * Two calendars from two names: the first becomes own and is the default, the second becomes work.
 * Both are visible and owned. The details take the first by position, so the order matters.
 */
const CALENDARS: CalendarRecord[] = ['Robin', 'Work'].map((name, index) => ({
  id: index ? 'work' : 'own',
  name,
  color: '#3b7dd8',
  visible: true,
  isDefault: index === 0,
  access: 'owner',
  accountId: 'google',
  provider: 'google',
}));

const guest = (name: string, more: object = {}) => ({
  email: `${name.toLowerCase()}@company.example`,
  name,
  optional: false,
  organizer: false,
  self: false,
  response: 'accepted' as const,
  ...more,
});

/**
 * An event with as much to show as possible: place, notes, link, series and three guests. Robin is
 * the user, so that guest's response and myResponse have to agree; both are accepted.
 */
const INVITED = sampleEvent('Planning the summer issue', [0, 13, 60], {
  location: 'Studio 3, second floor',
  notes: 'Bring what you have drawn so far.',
  htmlLink: 'https://calendar.google.com/event',
  recurringEventId: 'planning',
  myResponse: 'accepted',
  attendees: [guest('Mo', { organizer: true }), guest('Robin', { self: true }), guest('Priya')],
});

/**
 * One grid for three cases. The day has no events but shows invites, and can't select a day; three
 * days add an automation's run and a proposed event; the week has the sample events alone. The run
 * is at 900 minutes, 15:00. The proposal adds 1440, a whole day, to 915 and 975, so it lasts from
 * 15:15 to 16:15 on the day after.
 */
const Grid = ({ view }: { view: 'day' | '3day' | 'week' }) => (
  <View style={{ height: 420 }}>
    <TimeGrid
      days={viewRange(view, SAMPLE_DAY, 1).days}
      events={view === 'day' ? [] : SAMPLE_EVENTS}
      occurrences={
        view === '3day'
          ? [
              {
                automationId: 'news',
                name: 'Morning news',
                at: new Date(atMinutes(SAMPLE_DAY, 900)).toISOString(),
              },
            ]
          : []
      }
      ghosts={
        view === '3day'
          ? [
              {
                id: 'plan',
                title: 'Answer the landlord',
                start: new Date(atMinutes(SAMPLE_DAY, 915 + 1440)).toISOString(),
                end: new Date(atMinutes(SAMPLE_DAY, 975 + 1440)).toISOString(),
                source: 'plan_day',
              },
            ]
          : []
      }
      workStart="09:00"
      workEnd="17:00"
      workDays={[1, 2, 3, 4, 5]}
      invites={view === 'day'}
      onOpen={nothing}
      onOpenOccurrence={nothing}
      onOpenGhost={nothing}
      onCreate={nothing}
      onMove={nothing}
      onSelectDay={view === 'day' ? undefined : nothing}
    />
  </View>
);

/**
 * The views that are given a height here sit in a View for it, as they would otherwise have to
 * find their size inside a scrolling page. The month gets two more events than the other views, to
 * crowd a day. Form is declared further down, which works because function declarations are
 * hoisted.
 */
export const Calendar = () => (
  <>
    <Specimen title="Three days" bare>
      <Grid view="3day" />
    </Specimen>
    <Specimen title="A week" bare>
      <Grid view="week" />
    </Specimen>
    <Specimen title="An empty day" bare>
      <Grid view="day" />
    </Specimen>
    <Specimen title="A month" bare>
      <View style={{ height: 420 }}>
        <MonthView
          isKnown
          days={viewRange('month', SAMPLE_DAY, 1).days}
          month={4}
          events={[...SAMPLE_EVENTS, sampleEvent('Yoga', [0, 18, 60]), sampleEvent('Dinner', [0, 20, 60])]}
          onPickDay={nothing}
        />
      </View>
    </Specimen>
    <Specimen title="A list" bare>
      <View style={{ height: 320 }}>
        <AgendaView
          isKnown
          isLoading={false}
          days={viewRange('agenda', SAMPLE_DAY, 1).days}
          events={SAMPLE_EVENTS}
          onOpen={nothing}
        />
      </View>
    </Specimen>
    <Specimen title="An event">
      <EventDetails
        event={INVITED}
        calendar={CALENDARS[0]}
        onRsvp={nothing}
        onEdit={nothing}
        onAsk={nothing}
        onDelete={nothing}
      />
    </Specimen>
    <Specimen title="Its form">
      <Form />
    </Specimen>
  </>
);

/**
 * The draft is made from INVITED once, on the first render, and then changes by merging what the
 * form reports. Repeat is set to custom after the draft is spread, so the form shows that case
 * whatever the draft holds; a change to it is kept in state but not drawn. The notice about a
 * newer version is fixed text and isn't tied to the draft.
 */
function Form() {
  const [draft, setDraft] = useState(() => draftOf({ kind: 'event', event: INVITED }, CALENDARS));
  return (
    <>
      <EventForm
        draft={{ ...draft, repeat: 'custom' }}
        calendars={CALENDARS}
        why="Ruvo may not write to this calendar."
        autoFocus={false}
        onChange={(change) => setDraft({ ...draft, ...change })}
        onSubmit={nothing}
      />
      <NewerInForm newer="Choir, with the new conductor · Town hall" />
    </>
  );
}
