// Enrols the features that the first picture does without. A phone does so at the start. Browsers do it after that picture,
// but before any late part is drawn and before account events come: until then, these features have nothing to forget.

import { enrolCalendar } from '#/features/calendar/enrol';
import { enrolComputers } from '#/features/computers/enrol';
import { enrolFiles } from '#/features/files/enrol';
import { enrolHelperTeams } from '#/features/helper-teams/enrol';
import { enrolLearning } from '#/features/learning/enrol';
import { enrolMemory } from '#/features/memory/enrol';
import { enrolNotices } from '#/features/notices/enrol';
import { enrolPayments } from '#/features/payments/enrol';
import { enrolPhoneTools } from '#/features/phone-tools/enrol';
import { enrolPlaces } from '#/features/places/enrol';
import { enrolReports } from '#/features/reports/enrol';
import { enrolStores } from '#/features/stores/enrol';
import { enrolThread } from '#/features/thread/enrol';
import { enrolTime } from '#/features/time/enrol';
import { enrolReminders } from '#/features/time/reminders/enrol';
import { enrolWork } from '#/features/work/enrol';
import { enrolWorkspaces } from '#/features/workspaces/enrol';
import { accountSignal } from '#/state/account/account-signal';
import { enrolled, runAll } from '#/state/registries';

const earlier = new Set(enrolled.firstLoads);
enrolCalendar();
enrolComputers();
enrolFiles();
enrolHelperTeams();
enrolLearning();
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

// Those of the others have run already.
if (!accountSignal().aborted) void runAll([...enrolled.firstLoads].filter((load) => !earlier.has(load)));
