import { Platform } from 'react-native';
import { layoutIsRtl } from '#/platform/locale';

/** How a screen comes over another one: from where reading leads to. An iPhone turns this round by itself. */
export const pushAnimation = () =>
  layoutIsRtl() && Platform.OS !== 'ios' ? 'slide_from_left' : 'slide_from_right';
