import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { Choice } from './Choice';
import { slotsAsChoice } from './slots-as-choice';

/** Times to choose from. */
export const CalendarSlots = ({ n }: { n: NodeOf<'calendar_slots'> }) => <Choice n={slotsAsChoice(n)} />;
