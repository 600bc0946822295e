// The phone's own dialogs. They stand above the app, as views whose tags are below zero.
import type { View } from '../messages';

const BUTTONS = { buttonNeutral: -3, buttonNegative: -2, buttonPositive: -1 };

interface Dialog {
  config: { title: string; message: string; cancelable?: boolean } & Partial<
    Record<keyof typeof BUTTONS, string>
  >;
  act: (what: 'buttonClicked' | 'dismissed', button?: number) => void;
}

const open: Dialog[] = [];

export const dialogs = {
  getConstants: () => ({ buttonClicked: 'buttonClicked', dismissed: 'dismissed', ...BUTTONS }),
  showAlert: (config: Dialog['config'], _fail: unknown, act: Dialog['act']) =>
    void open.push({ config, act }),
};

/** The phone's question for its owner's finger, which a journey answers with "Touch the sensor". */
export const askForFinger = (title: string) =>
  new Promise<void>((resolve, reject) => {
    const act: Dialog['act'] = (_, button) => {
      if (button === BUTTONS.buttonPositive) resolve();
      else reject(new Error('Could not Authenticate the user: User canceled the authentication'));
    };
    const buttons = { buttonPositive: 'Touch the sensor', buttonNegative: 'Cancel' };
    open.push({ config: { title, message: '', cancelable: true, ...buttons }, act });
  });

const text = (words: string): View => ({
  tag: 0,
  name: 'RCTText',
  children: [{ tag: 0, name: 'RCTRawText', text: words, children: [] }],
});

/** The topmost dialog as it is seen. */
export const dialogViews = (): View[] =>
  open.slice(-1).map(({ config }) => ({
    tag: 0,
    name: 'Dialog',
    role: 'dialog',
    children: [
      text(config.title),
      text(config.message),
      ...Object.entries(BUTTONS).flatMap(([name, tag]) => {
        const label = config[name as keyof typeof BUTTONS];
        return label ? { tag, name: 'Button', role: 'button', children: [text(label)] } : [];
      }),
    ],
  }));

export const pressInDialog = (button: number) => open.pop()?.act('buttonClicked', button);

/** The back button closes a dialog that allows it. False when none is open. */
export function closeDialog(): boolean {
  const top = open.at(-1);
  if (top?.config.cancelable) open.pop()?.act('dismissed');
  return top !== undefined;
}
