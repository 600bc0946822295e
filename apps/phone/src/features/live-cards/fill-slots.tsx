import { turnSlots } from '#/features/thread/answer/turn-slots';
import { stepSlots } from '#/features/thread/steps/step-slots';
import { ActionChip } from './card/ActionChip';
import { CallsWithCards } from './card/CallsWithCards';
import { useLive } from './thread/live-context';

/** Shows live cards, and what was pressed on them, in chats. */
export function fillCardSlots() {
  // Each is read when it is first drawn.
  turnSlots.Calls = (props) => <CallsWithCards {...props} />;
  turnSlots.ActionChip = (props) => <ActionChip {...props} />;
  stepSlots.useChatLine = () => useLive();
}
