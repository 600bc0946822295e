// Who learns and teaches, what they may do, and the fixed numbers around it.

import { z } from 'zod';
import { plainDigits } from '../values/plain-digits';
import { LEVELS } from './study-records';

/** Photos that a phone takes for a laptop. */
export const CAPTURE_MAX_ITEMS = 30;
export const CAPTURE_MAX_BYTES = 20 * 1024 * 1024;
export const CAPTURE_TTL_SEC = 600;

/** What a connection to Google Classroom asks for. */
export const CLASSROOM_SCOPES = [
  'classroom.courses.readonly',
  'classroom.rosters.readonly',
  'classroom.coursework.students',
  'classroom.coursework.me',
  'classroom.profile.emails',
] as const;

export const EDU_PERMISSIONS = [
  'edu.study',
  'edu.class.create',
  'edu.class.manage',
  'edu.assign',
  'edu.grade',
  'edu.release',
  'edu.insights',
  'edu.submit',
  'edu.school.admin',
  'edu.guardian.view',
] as const;

export const EDU_ROLE_PERMISSIONS = {
  school_admin: EDU_PERMISSIONS,
  teacher: [
    'edu.study',
    'edu.class.create',
    'edu.class.manage',
    'edu.assign',
    'edu.grade',
    'edu.release',
    'edu.insights',
  ],
  student: ['edu.study', 'edu.submit'],
  guardian: ['edu.guardian.view'],
} as const;

export const EDU_PROFILE_ROLES = ['student', 'teacher', 'school', 'guardian'] as const;
type EduProfileRole = (typeof EDU_PROFILE_ROLES)[number];

export const isEduProfileRole = (value: unknown): value is EduProfileRole =>
  EDU_PROFILE_ROLES.some((role) => role === value);

export const EduProfilePatch = z.strictObject({
  role: z.enum(EDU_PROFILE_ROLES).nullable().optional(),
  level: z.enum(LEVELS).nullable().optional(),
  subjects: z.array(z.string().trim().min(1).max(60)).max(12).optional(),
  under13: z.boolean().optional(),
  onboarded: z.boolean().optional(),
});
export type EduProfilePatch = z.infer<typeof EduProfilePatch>;

/** Where the web app begins for somebody. */
export function eduProfileHome(role: string | null | undefined): string | null {
  if (!role) return null;
  return role === 'guardian' ? '/app/learn/guardian' : '/app/learn';
}

/** Without letters and digits that look alike. */
export const JOIN_CODE_RE = /^[A-HJ-NP-Z2-9]{8}$/;

/** A class's code as somebody types it. */
export const normalizeJoinCode = (typed: string) =>
  plainDigits(typed)
    .normalize('NFKC')
    .toUpperCase()
    .replace(/[^A-Z0-9]/g, '')
    .slice(0, 8);

export const EDU_EXPORT_KINDS = ['quiz', 'deck', 'notes', 'test', 'feedback', 'grades'] as const;
export type EduExportKind = (typeof EDU_EXPORT_KINDS)[number];
export const EDU_EXPORT_FORMATS = ['pdf', 'csv', 'anki', 'md', 'html'] as const;
export type EduExportFormat = (typeof EDU_EXPORT_FORMATS)[number];
