import { Platform } from 'react-native';
import { accountSignal } from '#/state/account/account-signal';
import { phoneTools } from '#/state/account/phone-approvals';
import { registerMessage } from './verbs';

/** Of the phone as a tool, not of the app. */
const VERSION = '0.1.0';

/** Lends the assistant what this phone can do. */
export function enrolPhoneTools() {
  phoneTools.fill({
    registration: (deviceId) => registerMessage(deviceId, Platform.OS, VERSION),
    async handle(message) {
      const account = accountSignal();
      const { toolCalls } = await import('./tool-calls');
      await toolCalls.handle(message, account);
    },
  });
}
