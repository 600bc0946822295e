// How the assistant helps to learn in a chat, and what each of its messages says about that.

import type { ClassPolicy } from '@ruvo/protocol/learning/class-policy';
import type { TUTOR_MODES } from '@ruvo/protocol/learning/study-records';
import { tr, trf } from '#/i18n/lookup';
import type { ChatMetadata } from '#/state/outbox/chat-metadata';

/**
 * Follows the protocol's list. A mode added there widens this type, but isTutorMode accepts it
 * only once MODES has an entry for it.
 */
export type TutorMode = (typeof TUTOR_MODES)[number];

export const MODES: readonly { value: TutorMode; label: string; hint: string }[] = [
  { value: 'explain', label: 'Explain', hint: 'Clear explanations and worked answers.' },
  {
    value: 'socratic',
    label: 'Socratic',
    hint: "Hints and questions first. Ruvo won't hand you the final answer.",
  },
  { value: 'cram', label: 'Cram', hint: 'Fast recall drills before an exam.' },
];

export interface StudyModeState {
  mode?: TutorMode;
  /** A teacher has decided it. */
  locked: boolean;
  /** Who, in a sentence. */
  reason?: string;
}

/**
 * Narrows a plain string by looking it up in MODES, so undefined and unknown words give false.
 */
export const isTutorMode = (mode: string | undefined): mode is TutorMode =>
  MODES.some(({ value }) => value === mode);

export function modeLabel(mode: TutorMode | undefined): string {
  // Gives the untranslated label, which chipState passes through `tr`.
  return MODES.find(({ value }) => value === mode)?.label ?? 'Study mode';
}

export function chipState(
  chosen: TutorMode | undefined,
  policy: Pick<ClassPolicy, 'tutorMode'> | null,
): StudyModeState {
  // useStudyMode also passes null while the class is still loading or couldn't be loaded, so until
  // then the student's own choice counts, even if that is undefined.
  if (!policy || policy.tutorMode === 'student_choice') return { mode: chosen, locked: false };
  const mode = policy.tutorMode;
  const reason = trf('{mode} mode is set by your teacher for this class.', { mode: tr(modeLabel(mode)) });
  return { mode, locked: true, reason };
}

interface StudyIds {
  setId?: string;
  classId?: string;
  assignmentId?: string;
}

/** Undefined when there is nothing to say. */
export function chatMetadata({ mode }: StudyModeState, ids: StudyIds): ChatMetadata | undefined {
  const { setId, classId, assignmentId } = ids;
  // Drops every falsy value, so an empty id is treated like a missing one: mode 'cram', setId 's'
  // and classId '' leave two entries.
  const given = Object.entries({ mode, setId, classId, assignmentId }).filter(([, value]) => value);
  return given.length > 0 ? { edu: Object.fromEntries(given) } : undefined;
}
