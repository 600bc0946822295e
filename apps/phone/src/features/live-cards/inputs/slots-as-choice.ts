/*
 * Turns calendar slots into a choice, joining "Mon" and "10:00" into the label "Mon 10:00".
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';

export const slotsAsChoice = ({ id, label, slots, action }: NodeOf<'calendar_slots'>): NodeOf<'choice'> => ({
  type: 'choice',
  id,
  label,
  action,
  options: slots.map(({ id, day, time, detail }) => ({ id, label: `${day} ${time}`, detail })),
});
