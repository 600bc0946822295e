import { requireOptionalNativeModule } from 'expo-modules-core';

// Ours, in `modules/switcher`: the library for this tells people of every screenshot they take in the app, and leaves sheets
// in sight on an iPhone.
const native = requireOptionalNativeModule<{ setHidden(isHidden: boolean): Promise<void> }>('Switcher');

/** Leaves the screen out of the picture that the phone shows among the apps that were used last. */
export const hideInSwitcher = (isHidden: boolean) => void native?.setHidden(isHidden).catch(() => {});
