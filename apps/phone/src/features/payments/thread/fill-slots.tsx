import { chatSlots } from '#/features/chat/chat-slots';
import { turnSlots } from '#/features/thread/answer/turn-slots';
import { PaymentsElsewhere } from './PaymentsElsewhere';
import { TurnPayments } from './TurnPayments';
import { useChatPayments } from './useChatPayments';

/** Shows payments in chats. */
export function fillPaymentSlots() {
  // Each is read when it is first drawn.
  turnSlots.Payments = (props) => <TurnPayments {...props} />;
  chatSlots.PaymentsElsewhere = (props) => <PaymentsElsewhere {...props} />;
  chatSlots.usePayments = (chat, turns) => useChatPayments(chat, turns);
}
