/*
 * Listens for shakes while the preference is on and no report is open, and renders the sheet in
 * which a report is written.
 */
import { useSegments } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { openReport, useOpenReport } from './open-report';
import { ReportSheet } from './ReportSheet';
import { useShakePref } from './shake-pref';
import { watchShakes } from './watch-shakes';

/** Lets people report a problem wherever they are in the app. */
export function ReportHost() {
  const segments = useSegments();
  const isOn = useShakePref();
  const { open } = useOpenReport();
  const listens = isOn && !open;
  // An effect event sees the segments of the latest render, so moving between screens doesn't set
  // up the listener again. The segments 'session' and '[id]' give '/session/[id]'.
  const report = useEffectEvent(() => void openReport(`/${segments.join('/')}`));
  // What watchShakes returns becomes the effect's cleanup, so listening ends once the sheet opens.
  useEffect(() => (listens ? watchShakes(() => report()) : undefined), [listens]);
  return <ReportSheet />;
}
