// The phone's question whether an app may use something.
import { dialogs } from './alerts';
import { on, tell } from './host';

export type Permission = ReturnType<typeof permission>;

/** After this one Android doesn't ask again. */
const LAST_REFUSAL = 2;

/** The question takes the screen from the app, whose timers then stand still. */
function cover(isCovered: boolean) {
  on.appState({ state: isCovered ? 'background' : 'active' });
  tell('covered', { isCovered });
}

/** Answers as Expo's modules do. */
export function permission(title: string, yes = 'While using the app', granted = false) {
  const status = granted ? 'granted' : 'undetermined';
  let answer = { status, granted, canAskAgain: true, expires: 'never' };
  let refusals = 0;
  return {
    isGranted: () => answer.granted,
    get: async () => answer,
    request: () =>
      new Promise<typeof answer>((resolve) => {
        if (answer.granted || refusals === LAST_REFUSAL) return resolve(answer);
        cover(true);
        const buttons = { buttonPositive: yes, buttonNegative: 'Don’t allow' };
        dialogs.showAlert({ title, message: '', cancelable: true, ...buttons }, null, (what, button) => {
          const granted = button === dialogs.getConstants().buttonPositive;
          if (!granted && what !== 'dismissed') refusals++;
          // Expo takes a question that was left unanswered for a last no, though the phone would ask again.
          const canAskAgain = refusals === 1;
          answer = { ...answer, status: granted ? 'granted' : 'denied', granted, canAskAgain };
          cover(false);
          resolve(answer);
        });
      }),
  };
}
