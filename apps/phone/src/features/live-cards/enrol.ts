import { onAccountEvent, onSignOut } from '#/state/registries';
import { forgetPresses } from './card/kept-work';
import { forgetChat } from './card/unsent';
import { forgetConnectMarks } from './connect/connect-marks';

export function enrolLiveCards() {
  onSignOut(() => {
    forgetPresses();
    forgetConnectMarks();
  });
  // Handed over as it is, so that what it keeps is loaded at the start and wiped at a sign-out even if no card is shown.
  onAccountEvent('session.deleted', forgetChat);
}
