// What runs beside the screens for as long as the app does.

import { Platform } from 'react-native';
import { loadHapticsChoice } from '#/design/buttons/haptic';
import { closeDrawer } from '#/design/headers/drawer-open';
import { loadIcons } from '#/design/icons/Icon';
import { toast } from '#/design/overlays/toast';
import { retryAll } from '#/design/status/retries';
import { enrolChat } from '#/features/chat/enrol';
import { enrolLiveCards } from '#/features/live-cards/enrol';
import { loadKeptForm } from '#/features/sign-in/useKeptForm';
import { loadWantedPlace } from '#/features/sign-in/wanted-place';
import { startNetWatch } from '#/state/connection/online';
import { serverReady } from '#/state/connection/server-choice';
import { placeFeatureParts } from '#/state/feature-parts';
import { boot } from '#/state/lifecycle/boot';
import { startOutboxFlusher } from '#/state/lifecycle/outbox-flusher';
import { lateFeatures, onResync, onSignOut } from '#/state/registries';
import { loadTrustStores, showNotice } from '#/state/storage/trust-stores';
import { followLanguage } from './follow-language';

/** Returns what ends it. */
export function start(): () => void {
  // `serverReady` may resolve after the end was called. Without this flag the watchers would then
  // start with nobody left to end them.
  let stopped = false;
  // Grows once the server is ready, so the function returned below reads it when it is called, not
  // before.
  const ends = [followLanguage()];

  // A dialog would take the field from whoever writes.
  showNotice.fill((text) => toast(text, 'alert-circle', { lasts: true }));
  placeFeatureParts.fill(() => import('./fill-slots'));
  onSignOut(closeDrawer);
  onResync(retryAll);
  // These two enrol in this same turn, ahead of `boot`, which waits for `serverReady`.
  enrolChat();
  enrolLiveCards();
  // A module runs once however often it is imported, so a phone's call below and a later one
  // through `lateFeatures` enrol nothing twice.
  const enrolLate = () => import('./enrol-late');
  lateFeatures.fill(enrolLate);
  // A phone has them already.
  if (Platform.OS !== 'web') void enrolLate();
  // None of these loads is awaited, so a slow one holds up neither the others nor the return.
  void loadIcons();
  void loadHapticsChoice();
  void loadWantedPlace();
  void serverReady.then(() => {
    if (stopped) return;
    void loadKeptForm();
    void boot();
    void loadTrustStores();
    ends.push(startNetWatch(), startOutboxFlusher());
  });

  return () => {
    stopped = true;
    for (const end of ends) end();
  };
}
