import { turnSlots } from '#/features/thread/answer/turn-slots';
import { onSignOut } from '#/state/registries';
import { ActionChip } from './card/ActionChip';
import { CallsWithCards } from './card/CallsWithCards';
import { forgetWorks } from './card/kept-work';
import { forgetConnectMarks } from './connect/connect-marks';
import { forgetTexts } from './merge/kept-texts';

export function enrolLiveCards() {
  // Each is read when it is first drawn.
  turnSlots.Calls = (props) => <CallsWithCards {...props} />;
  turnSlots.ActionChip = (props) => <ActionChip {...props} />;
  onSignOut(() => {
    forgetWorks();
    forgetTexts();
    forgetConnectMarks();
  });
}
