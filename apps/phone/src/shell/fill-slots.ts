// Puts the features' parts where other features show them: once, when it is loaded, which is before anything shows them.

import './enrol-late';

import { fillFileViews } from '#/features/files/fill-views';
import { fillTeamSlots } from '#/features/helper-teams/fill-slots';
import { fillStudySlots } from '#/features/learning/fill-slots';
import { fillCardSlots } from '#/features/live-cards/fill-slots';
import { fillPaymentSlots } from '#/features/payments/thread/fill-slots';
import { fillBrowserSlots } from '#/features/remote-browser/fill-slots';
import { fillWorkspaceSlots } from '#/features/workspaces/fill-slots';

export { CrashReport } from './CrashReport';

fillFileViews();
fillTeamSlots();
fillCardSlots();
fillStudySlots();
fillPaymentSlots();
fillBrowserSlots();
fillWorkspaceSlots();
