import { isRecurring } from '@ruvo/client/time/event-series';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { haptics } from '#/design/buttons/haptic';
import { updateEvent } from '#/features/time/event-edits';
import { forgetEdit, refusedEdits, type UnsavedEdit } from '#/features/time/unsaved-edits';
import type { AskScope } from './event/event-actions';
import type { Span } from './grid/grid-drags';

const underWay = new Set<string>();

/** Moves or stretches an event as a finger has done. */
export async function moveEvent(event: CalendarEvent, { start, end }: Span, ask: AskScope): Promise<void> {
  const scope = isRecurring(event) ? await ask('edit') : 'this';
  if (!scope) return;
  void haptics.success();
  const times = { start: new Date(start).toISOString(), end: new Date(end).toISOString() };
  underWay.add(event.id);
  await updateEvent(event, times, scope);
  for (const edit of refusedEdits()) if (isFailedMove(edit)) forgetEdit(edit);
  underWay.delete(event.id);
}

/** Nobody wrote anything: it stands in its old place again, and can be moved once more. */
export const isFailedMove = ({ id, isNew, typed }: UnsavedEdit) =>
  !isNew && underWay.has(id) && Object.keys(typed).every((name) => ['start', 'end', 'scope'].includes(name));
