import { isRecurring } from '@ruvo/client/time/event-series';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { haptics } from '#/design/buttons/haptic';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { moveEvent as move } from '#/features/time/events';
import { tellFailure } from '#/features/time/tell-failure';
import { joined } from '#/i18n/joined';
import type { AskScope } from './event/event-actions';
import { whenOf } from './event/when-of';
import type { Span } from './grid/grid-drags';

/** Moves or stretches an event as a finger has done. If that is refused, it stands as before, and can be moved again. */
export async function moveEvent(event: CalendarEvent, { start, end }: Span, ask: AskScope): Promise<void> {
  const scope = isRecurring(event) ? await ask('edit') : 'this';
  if (!scope) return;
  void haptics.success();
  // A finger may have done it unawares.
  toast(verbatim(joined(whenOf({ start, end, allDay: event.allDay }), event.title)), 'calendar-outline');
  const times = { start: new Date(start).toISOString(), end: new Date(end).toISOString() };
  await move(event, times, scope).catch(tellFailure);
}
