// What runs beside the screens for as long as the app does.

import { loadHapticsChoice } from '#/design/buttons/haptic';
import { closeDrawer } from '#/design/headers/drawer-open';
import { loadIcons } from '#/design/icons/Icon';
import { notice } from '#/design/overlays/dialog';
import { retryAll } from '#/design/status/retries';
import { enrolCalendar } from '#/features/calendar/enrol';
import { enrolChat } from '#/features/chat/enrol';
import { enrolComputers } from '#/features/computers/enrol';
import { enrolFiles } from '#/features/files/enrol';
import { enrolHelperTeams } from '#/features/helper-teams/enrol';
import { enrolLearning } from '#/features/learning/enrol';
import { enrolLiveCards } from '#/features/live-cards/enrol';
import { enrolMemory } from '#/features/memory/enrol';
import { enrolNotices } from '#/features/notices/enrol';
import { enrolPayments } from '#/features/payments/enrol';
import { enrolPhoneTools } from '#/features/phone-tools/enrol';
import { enrolPlaces } from '#/features/places/enrol';
import { enrolReports } from '#/features/reports/enrol';
import { loadKeptForm } from '#/features/sign-in/useKeptForm';
import { loadWantedPlace } from '#/features/sign-in/wanted-place';
import { enrolStores } from '#/features/stores/enrol';
import { enrolThread } from '#/features/thread/enrol';
import { enrolTime } from '#/features/time/enrol';
import { enrolReminders } from '#/features/time/reminders/enrol';
import { enrolWork } from '#/features/work/enrol';
import { enrolWorkspaces } from '#/features/workspaces/enrol';
import { startNetWatch } from '#/state/connection/online';
import { serverReady } from '#/state/connection/server-choice';
import { placeFeatureParts } from '#/state/feature-parts';
import { boot } from '#/state/lifecycle/boot';
import { startOutboxFlusher } from '#/state/lifecycle/outbox-flusher';
import { onResync, onSignOut } from '#/state/registries';
import { loadTrustStores, showNotice } from '#/state/storage/trust-stores';
import { followLanguage } from './follow-language';

/** Returns what ends it. */
export function start(): () => void {
  let stopped = false;
  const ends = [followLanguage()];

  showNotice.fill(notice);
  placeFeatureParts.fill(() => import('./fill-slots'));
  onSignOut(closeDrawer);
  onResync(retryAll);
  enrolCalendar();
  enrolChat();
  enrolComputers();
  enrolFiles();
  enrolHelperTeams();
  enrolLearning();
  enrolLiveCards();
  enrolMemory();
  enrolNotices();
  enrolPayments();
  enrolPhoneTools();
  enrolPlaces();
  enrolReports();
  enrolStores();
  enrolThread();
  enrolTime();
  enrolWorkspaces();
  enrolReminders();
  enrolWork();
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
