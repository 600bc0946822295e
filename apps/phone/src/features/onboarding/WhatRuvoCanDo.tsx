/*
 * Decides during render which of two sheets to show, from the account store, the phone's stored
 * preference and the current route. Greeting is mounted only while somebody is signed in, so its
 * state begins anew with the next sign-in. Closing either sheet also records the tips as seen on
 * this phone.
 */
import { useSegments } from 'expo-router';
import { useEffect, useState } from 'react';
import { useStore } from '#/state/account/account-store';
import { InterestsSheet } from './InterestsSheet';
import { saveInterests } from './save-interests';
import { isNewcomer, sheetFor } from './sheet-for';
import { TipsSheet } from './TipsSheet';
import { closeWhatRuvoCanDo, onboardingPrefs, useManualOpen } from './tips-seen';

/** Greets newcomers, and shows everybody once what Ruvo can do. */
export const WhatRuvoCanDo = () => (useStore((state) => state.signedIn) ? <Greeting /> : null);

function Greeting() {
  const isLoaded = useLoaded();
  const { seen } = onboardingPrefs.use();
  const asked = useManualOpen();
  const newcomer = useStore(isNewcomer);
  const segments: string[] = useSegments();
  const [answered, setAnswered] = useState(false);
  // Stays until it is closed, whatever another device does meanwhile.
  const [open, setOpen] = useState<ReturnType<typeof sheetFor>>(null);

  // Until the preference has loaded, seen may not yet be what was stored, and the tips could come
  // up a second time.
  const atRest = isLoaded && segments[0] === '(tabs)';
  const wanted = sheetFor({ newcomer, answered, asked, seen, atRest });
  // Setting state while rendering is allowed here because the check on open ends it: the next
  // render finds a sheet open and sets nothing.
  if (wanted && !open) setOpen(wanted);

  const close = () => {
    setOpen(null);
    closeWhatRuvoCanDo();
  };
  return (
    <>
      <InterestsSheet
        open={open === 'interests'}
        onAnswer={(interests) => {
          // An answer that comes after the first has been rendered is dropped, so it can't be
          // saved over it. Setting answered also keeps the question from coming back while the
          // account still counts as new.
          if (answered) return;
          setAnswered(true);
          close();
          void saveInterests(interests);
        }}
      />
      <TipsSheet open={open === 'tips'} onClose={close} />
    </>
  );
}

/** Whether this phone has told if the tips were seen. */
function useLoaded() {
  const [isLoaded, setLoaded] = useState(false);
  useEffect(() => {
    void onboardingPrefs.ready.then(() => setLoaded(true));
  }, []);
  return isLoaded;
}
