import { Platform } from 'react-native';
import { mustKeepScreens } from '#/design/keep-screens';
import { dateLocale } from '#/i18n/locale';
import { onForegroundChange } from '#/platform/foreground';
import { reloadApp } from '#/platform/reload';
import { isBusy } from '#/state/busy';

/**
 * Android lets the app run on when its owner chooses another language. Then dates change, while words and the direction
 * stay: those take a new start. Returns what ends it.
 */
export function followLanguage(): () => void {
  if (Platform.OS !== 'android') return () => {};
  const spoken = dateLocale();
  return onForegroundChange((inFront) => {
    if (inFront && dateLocale() !== spoken && !isBusy() && !mustKeepScreens())
      void reloadApp('another language').catch(() => {});
  });
}
