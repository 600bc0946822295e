// What runs beside the screens for as long as the app does.

import { loadHapticsChoice } from '#/design/buttons/haptic';
import { closeDrawer } from '#/design/headers/drawer-open';
import { loadIcons } from '#/design/icons/Icon';
import { notice } from '#/design/overlays/dialog';
import { enrolChat } from '#/features/chat/enrol';
import { boot } from '#/state/boot';
import { startNetWatch } from '#/state/online';
import { startOutboxFlusher } from '#/state/outbox-flusher';
import { onSignOut } from '#/state/registries';
import { serverReady } from '#/state/server-choice';
import { loadTrustStores, showNotice } from '#/state/trust-stores';

/** Returns what ends it. */
export function start(): () => void {
  let stopped = false;
  const ends: (() => void)[] = [];

  showNotice.fill(notice);
  onSignOut(closeDrawer);
  enrolChat();
  void loadIcons();
  void loadHapticsChoice();
  void serverReady.then(() => {
    if (stopped) return;
    void boot();
    void loadTrustStores();
    ends.push(startNetWatch(), startOutboxFlusher());
  });

  return () => {
    stopped = true;
    for (const end of ends) end();
  };
}
