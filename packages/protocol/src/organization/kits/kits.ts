// The kits that come with the service. They are checked when this module runs, which takes a while: the app's start leaves it
// alone.

import { Kit } from '../kit';
import { askCompany } from './ask-company';
import { crmHygiene } from './crm-hygiene';
import { engTriage } from './eng-triage';
import { financeAp } from './finance-ap';
import { itAccess } from './it-access';
import { meetingNotes } from './meeting-notes';
import { onboardingBuddy } from './onboarding-buddy';
import { securityQuestionnaire } from './security-questionnaire';
import { supportCopilot } from './support-copilot';
import { weeklyStatus } from './weekly-status';

export const KITS: readonly Kit[] = [
  askCompany,
  securityQuestionnaire,
  onboardingBuddy,
  crmHygiene,
  weeklyStatus,
  supportCopilot,
  financeAp,
  meetingNotes,
  engTriage,
  itAccess,
].map((kit) => Kit.parse(kit));

export const kitById = (id: string): Kit | undefined => KITS.find((kit) => kit.id === id);
