import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { Choice } from './Choice';

/** Times to choose from. */
export function CalendarSlots({ n: { id, label, slots, action } }: { n: NodeOf<'calendar_slots'> }) {
  const options = slots.map((slot) => ({
    id: slot.id,
    label: `${slot.day} ${slot.time}`,
    detail: slot.detail,
  }));
  return <Choice n={{ type: 'choice', id, label, action, options }} />;
}
