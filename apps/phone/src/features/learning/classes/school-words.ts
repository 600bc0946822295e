// What a school's page says, in the reader's language.

import { isRefusal } from '@ruvo/client/calls/errors';
import type { SchoolOverview } from '@ruvo/protocol/learning/class-answers';
import { tr, trf } from '#/i18n/lookup';
import { numberText } from '#/i18n/number-text';
import { failureText } from '#/state/connection/friendly';

/**
 * Takes unknown because a count may be absent or not a number whatever its type says. Zero is a
 * real count and stays "0"; NaN and undefined become a dash.
 */
const countText = (value: unknown): string =>
  typeof value === 'number' && Number.isFinite(value) ? numberText(value) : '—';

interface CountTile {
  key: string;
  label: string;
  value: string;
}

/**
 * Stays in minutes up to 119 and then rounds to whole hours, so 120 gives "2 h" and 150 gives "3
 * h". NaN is not >= 120, so it takes the minutes branch and reads "— min".
 */
function studyTime(minutes: number): string {
  return minutes >= 120
    ? trf('{hours} h', { hours: countText(Math.round(minutes / 60)) })
    : trf('{minutes} min', { minutes: countText(minutes) });
}

/**
 * The order here is the order of the tiles on the page. Labels leave as plain English, while
 * values are already worded for the reader.
 */
export const countTiles = ({ counts, usage }: SchoolOverview): CountTile[] => [
  { key: 'classes', label: 'Classes', value: countText(counts.classes) },
  { key: 'teachers', label: 'Teachers', value: countText(counts.teachers) },
  { key: 'students', label: 'Students', value: countText(counts.students) },
  { key: 'guardians', label: 'Guardians', value: countText(counts.guardians) },
  { key: 'weeklyActive', label: 'Active this week', value: countText(usage.weeklyActive) },
  { key: 'studyMinutes', label: 'Study time (7 days)', value: studyTime(usage.studyMinutes) },
];

/**
 * Names for the known modes. policyRows falls back to the mode's own name when it isn't in here,
 * so a new mode still shows something.
 */
const TUTOR_MODES: ReadonlyMap<string, string> = new Map([
  ['student_choice', "Student's choice"],
  ['explain', 'Explain'],
  ['socratic', 'Socratic'],
  ['cram', 'Cram'],
]);

interface PolicyRow {
  key: string;
  label: string;
  value: string;
  /** No class may loosen it. */
  locked: boolean;
}

const onOff = (isOn: boolean) => tr(isOn ? 'On' : 'Off');

/**
 * Turns a policy into rows in the order they are shown. Only the three defaults can carry a lock,
 * and the other rows are fixed to unlocked. The locks may be absent altogether, which counts as
 * nothing locked.
 */
export function policyRows(policy: SchoolOverview['policy']): PolicyRow[] {
  const { defaults, locks, contentFilter, retentionDays, guardiansEnabled } = policy;
  const { tutorMode, allowFinalAnswers, transcriptsVisible } = defaults;
  return [
    {
      key: 'tutorMode',
      label: 'Default tutor mode',
      value: tr(TUTOR_MODES.get(tutorMode) ?? tutorMode),
      locked: Boolean(locks?.tutorMode),
    },
    {
      key: 'allowFinalAnswers',
      label: 'Allow final answers',
      value: tr(allowFinalAnswers ? 'Allowed' : 'Not allowed'),
      locked: Boolean(locks?.allowFinalAnswers),
    },
    {
      key: 'transcriptsVisible',
      label: 'Transcripts visible to teachers',
      value: onOff(transcriptsVisible),
      locked: Boolean(locks?.transcriptsVisible),
    },
    { key: 'contentFilter', label: 'Content filter', value: onOff(contentFilter), locked: false },
    {
      key: 'retentionDays',
      label: 'Keep student activity',
      value: trf('{days} days', { days: retentionDays }),
      locked: false,
    },
    { key: 'guardiansEnabled', label: 'Guardian summaries', value: onOff(guardiansEnabled), locked: false },
  ];
}

/**
 * A 403 gets its own sentence because trying again won't help without an admin account. Other
 * failures go to failureText with a general sentence to fall back on. loadSchool has already
 * turned a 404 into a null school, so it doesn't get this far.
 */
export function schoolErrorText(error: unknown): string {
  if (isRefusal(error, 403)) return 'School tools need a school admin account.';
  return failureText(error, "Couldn't load your school. Pull to try again.");
}
