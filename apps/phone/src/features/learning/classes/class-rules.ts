import type { ClassMember, SchoolClass } from '@ruvo/protocol/learning/class-answers';
import { tr, trf } from '#/i18n/lookup';

const STATUSES = ['invited', 'declined', 'active'];

/** Who hasn't answered comes first. Teachers know themselves. */
export const rosterOrder = (members: readonly ClassMember[]): ClassMember[] =>
  members
    .filter(({ role, status }) => role !== 'teacher' && STATUSES.includes(status))
    .sort((a, b) => STATUSES.indexOf(a.status) - STATUSES.indexOf(b.status) || a.name.localeCompare(b.name));

/** How the assistant helps in a class, where its teacher has decided that. */
export function tutoringLine({ tutorMode, allowFinalAnswers }: SchoolClass['policy']): string | null {
  if (tutorMode === 'student_choice') return null;
  const words = allowFinalAnswers
    ? 'Ruvo uses {mode} mode in this class.'
    : 'Ruvo uses {mode} mode in this class and gives hints, not final answers.';
  return trf(words, { mode: tr(tutorMode) });
}
