import { Platform } from 'react-native';
import { clock } from '#/platform/clock';
import { askPhoneApproval } from '#/state/account/phone-approvals';
import { sendHands } from '#/state/lifecycle/realtime';
import { createOnpHandler } from './handler';
import { phoneVerbs } from './phone-verbs';

/** Runs the calls of the assistant for as long as the app does. */
export const toolCalls = createOnpHandler({
  platform: Platform.OS,
  verbs: phoneVerbs,
  send: sendHands,
  approve: askPhoneApproval,
  clock,
});
