// Whether this phone has shown what Ruvo can do, and whether somebody wants to see it again.

import { isPlainRecord } from '@ruvo/protocol/values/json-record';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { devicePref } from '#/state/storage/device-pref';

export const parseOnboarding = (stored: unknown) => ({ seen: isPlainRecord(stored) && stored.seen === true });

export const onboardingPrefs = devicePref('ostrel.onboarding.v1', parseOnboarding);

const asked = createStore(() => false);

/** Shows it over whatever screen is open. */
export const openWhatRuvoCanDo = () => asked.setState(true, true);

export function closeWhatRuvoCanDo() {
  asked.setState(false, true);
  onboardingPrefs.set({ seen: true });
}

export const useManualOpen = () => useStore(asked);
