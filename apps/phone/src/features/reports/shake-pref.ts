/*
 * Remembers a yes or no on the device; anything stored but a boolean gives SHAKE_DEFAULT_ON.
 */
import { SHAKE_DEFAULT_ON } from '#/i18n/legal';
import { devicePref } from '#/state/storage/device-pref';

const shakePref = devicePref('ostrel.shake.v1', (stored) =>
  typeof stored === 'boolean' ? stored : SHAKE_DEFAULT_ON,
);

export const useShakePref = shakePref.use;
export const setShakePref = shakePref.set;
