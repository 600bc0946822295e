import { turnSlots } from '#/features/thread/answer/turn-slots';
import { stepSlots } from '#/features/thread/steps/step-slots';
import { onAccountEvent, onSignOut } from '#/state/registries';
import { ActionChip } from './card/ActionChip';
import { CallsWithCards } from './card/CallsWithCards';
import { forgetPresses } from './card/kept-work';
import { forgetChat } from './card/unsent';
import { forgetConnectMarks } from './connect/connect-marks';
import { useLive } from './thread/live-context';

export function enrolLiveCards() {
  // Each is read when it is first drawn.
  turnSlots.Calls = (props) => <CallsWithCards {...props} />;
  turnSlots.ActionChip = (props) => <ActionChip {...props} />;
  stepSlots.useChatLine = () => useLive();
  onSignOut(() => {
    forgetPresses();
    forgetConnectMarks();
  });
  // Handed over as it is, so that what it keeps is loaded at the start and wiped at a sign-out even if no card is shown.
  onAccountEvent('session.deleted', forgetChat);
}
