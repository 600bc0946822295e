// How freely a class learns with the assistant, and the bounds that its school sets.

import { z } from 'zod';
import { recordOf } from '../values/json-record';
import { partialPatch } from '../values/partial-patch';
import { TUTOR_MODES } from './study-records';

const TutorMode = z.enum([...TUTOR_MODES, 'student_choice']);

export const ClassPolicy = z.object({
  tutorMode: TutorMode.default('student_choice'),
  allowFinalAnswers: z.boolean().default(true),
  /** To the teachers. */
  transcriptsVisible: z.boolean().default(false),
  /** A person always has the last word about a grade. */
  aiGradingRequiresApproval: z.literal(true).default(true),
  /** After the due time. */
  lateGraceMinutes: z.int().min(0).max(10_080).optional(),
});
export type ClassPolicy = z.infer<typeof ClassPolicy>;

export const DEFAULT_CLASS_POLICY: ClassPolicy = {
  tutorMode: 'student_choice',
  allowFinalAnswers: true,
  transcriptsVisible: false,
  aiGradingRequiresApproval: true,
};

/** What a school presets for its classes, and may lock. */
export const SCHOOL_POLICY_FIELDS = ['tutorMode', 'allowFinalAnswers', 'transcriptsVisible'] as const;
type SchoolPolicyField = (typeof SCHOOL_POLICY_FIELDS)[number];

export const TUTOR_STRICTNESS: ReadonlyMap<unknown, number> = new Map([
  ['student_choice', 0],
  ['cram', 1],
  ['explain', 2],
  ['socratic', 3],
]);

const { tutorMode, allowFinalAnswers, transcriptsVisible } = ClassPolicy.shape;
export const SchoolPolicyDefaults = z.object({ tutorMode, allowFinalAnswers, transcriptsVisible });

const Lock = z.boolean().default(false);
const SchoolLocks = z.object({ tutorMode: Lock, allowFinalAnswers: Lock, transcriptsVisible: Lock });

const Host = z.string().trim().toLowerCase().max(253).nullable().default(null);
/** The school's other system for classes and grades. */
export const SchoolLms = z.object({
  provider: z.enum(['classroom', 'canvas']).nullable().default(null),
  classroomDomain: Host,
  canvasHost: Host,
  canvasClientId: z.string().trim().max(120).nullable().default(null),
  /** Grades go there, too. */
  passback: z.boolean().default(false),
});

export const SchoolPolicy = z.object({
  defaults: SchoolPolicyDefaults.prefault({}),
  locks: SchoolLocks.prefault({}),
  contentFilter: z.boolean().default(true),
  retentionDays: z.int().min(30).max(3650).default(365),
  guardiansEnabled: z.boolean().default(false),
  lms: SchoolLms.prefault({}),
});
export type SchoolPolicy = z.infer<typeof SchoolPolicy>;

export const DEFAULT_SCHOOL_POLICY: SchoolPolicy = SchoolPolicy.parse({});

/** A change sets what it names and leaves the rest, also within the three records. */
export const SchoolPolicyPatch = partialPatch(
  SchoolPolicy.extend({
    defaults: partialPatch(SchoolPolicyDefaults),
    locks: partialPatch(SchoolLocks),
    lms: partialPatch(SchoolLms),
  }),
);
export type SchoolPolicyPatch = z.infer<typeof SchoolPolicyPatch>;

function strictness(field: string, value: unknown): number {
  if (field === 'tutorMode') return TUTOR_STRICTNESS.get(value) ?? 0;
  return Number(field === 'allowFinalAnswers' ? value === false : value === true);
}

export const atLeastAsStrict = (field: string, value: unknown, floor: unknown) =>
  strictness(field, value) >= strictness(field, floor);

/** What holds in a class: its own policy, nowhere below what the school has locked. */
export function effectiveClassPolicy(school: SchoolPolicy | null, own: Partial<ClassPolicy>) {
  const policy: ClassPolicy = { ...DEFAULT_CLASS_POLICY, ...own };
  const locks = new Set(SCHOOL_POLICY_FIELDS.filter((field) => school?.locks[field]));
  for (const field of locks) {
    const floor = school?.defaults[field];
    if (!atLeastAsStrict(field, policy[field], floor)) Object.assign(policy, { [field]: floor });
  }
  return { policy, locks };
}

export const initialClassPolicy = (
  school: SchoolPolicy | null,
  own: Partial<ClassPolicy> = {},
): ClassPolicy => effectiveClassPolicy(school, { ...school?.defaults, ...own }).policy;

/** What a change would loosen although the school has locked it. */
export const lockedViolations = (
  school: SchoolPolicy | null,
  change: Partial<ClassPolicy>,
): SchoolPolicyField[] =>
  SCHOOL_POLICY_FIELDS.filter(
    (field) =>
      school?.locks[field] &&
      change[field] !== undefined &&
      !atLeastAsStrict(field, change[field], school.defaults[field]),
  );

export function schoolPolicyFrom(holder: unknown): SchoolPolicy {
  const read = SchoolPolicy.safeParse(recordOf(holder).edu ?? {});
  return read.success ? read.data : DEFAULT_SCHOOL_POLICY;
}

export const mergeSchoolPolicy = (policy: SchoolPolicy, change: SchoolPolicyPatch): SchoolPolicy =>
  SchoolPolicy.parse({
    ...policy,
    ...change,
    defaults: { ...policy.defaults, ...change.defaults },
    locks: { ...policy.locks, ...change.locks },
    lms: { ...policy.lms, ...change.lms },
  });
