import { eventSpan } from '@ruvo/client/time/day-layout';
import { dayKey } from '@ruvo/client/time/days';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { router } from 'expo-router';
import { useEffect } from 'react';
import { toast } from '#/design/overlays/toast';
import { useParams } from '#/features/shared/useParams';
import { eventById, events } from '#/features/time/events';
import { accountSignal } from '#/state/account/account-signal';
import { setCalendar } from './calendar-state';
import { getOpenEvent, openEvent } from './event/open-event';

/** Links may lead to a mode of the tab, and to an event. */
export function useCalendarLinks() {
  const { tab, event } = useParams<{ tab?: string; event?: string }>();
  useEffect(() => {
    if (tab === 'today' || tab === 'calendar') setCalendar({ mode: tab });
  }, [tab]);
  useEffect(() => {
    if (!event) return;
    // It is to be followed once.
    router.setParams({ event: '' });
    void follow(event);
  }, [event]);
}

/** Undefined when it is gone; null while nobody can tell. */
const lookUp = async (id: string) => events.find(id) ?? eventById(id).catch(() => null);

async function follow(id: string) {
  const account = accountSignal();
  const event = await lookUp(id);
  if (account.aborted) return;
  if (event) {
    setCalendar({ anchor: dayKey(eventSpan(event).start) });
    show(event);
  } else {
    toast(
      event === null ? "Couldn't load your calendar." : 'That event is no longer on your calendar',
      'alert-circle',
    );
  }
}

function show(event: CalendarEvent) {
  setCalendar({ mode: 'calendar' });
  // Nothing takes the place of what somebody is writing.
  if (!getOpenEvent().isEditing) openEvent({ kind: 'event', event });
}

/** For the day's todos: an event that is gone stays closed. */
export async function showEventById(id: string) {
  const account = accountSignal();
  const event = await lookUp(id);
  if (event && !account.aborted) show(event);
}
