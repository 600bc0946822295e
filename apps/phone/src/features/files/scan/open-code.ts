import { Linking } from 'react-native';
import { confirm, notice } from '#/design/overlays/dialog';
import type { ScannedCode } from './classify-code';

/** Hands the code to the phone: a browser, the mail or the dialler. */
export async function openCode({ openUrl = '', insecure }: ScannedCode): Promise<void> {
  const question = {
    title: 'Not a secure link',
    message: "This link doesn't use https. Open it anyway?",
    action: 'Open',
  };
  if (insecure && !(await confirm(question))) return;
  await Linking.openURL(openUrl).catch(() =>
    notice("Couldn't open it", 'No app on this phone can open that.'),
  );
}
