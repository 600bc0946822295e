// What the education service answers about classes and grades, as far as the app reads it.

import type { ClassPolicy, SchoolPolicy } from './class-policy';
import type { Adjustment, AssignmentQuestion, ItemAnchor } from './grading-records';

export interface SchoolClass {
  id: string;
  name: string;
  subject?: string;
  section?: string;
  gradeLevel?: string;
  /** "student", or what somebody does on the staff. */
  role: string;
  joinCode: string;
  joinEnabled: boolean;
  policy: ClassPolicy;
  counts: { assignments: number; students: number; toGrade: number };
}

export interface ClassMember {
  userId: string;
  name: string;
  email: string;
  role: string;
  status: 'invited' | 'declined' | 'active';
}

export interface Assignment {
  id: string;
  /** Work that is graded for its owner alone has none. */
  classId?: string;
  title: string;
  /** "quiz" is answered in the app, anything else is handed in. */
  kind: string;
  status: 'draft' | 'published';
  dueAt: string | null;
  points: number;
  quizId?: string;
  instructionsMd?: string;
  questions: AssignmentQuestion[];
  policy?: Partial<ClassPolicy>;
}

export type SubmissionStatus =
  'missing' | 'submitted' | 'grading' | 'graded' | 'reviewed' | 'released' | 'returned';

export interface SubmissionPage {
  /** May be empty. */
  url: string;
  /** In pixels; 0 or absent while nobody knows. */
  w?: number;
  h?: number;
  questionIds: string[];
}

export interface QuestionGrade {
  /** Empty until it was saved. */
  id: string;
  submissionId: string;
  questionId: string;
  score: number | null;
  max: number;
  /** "pending", "approved" or "edited"; anything else is a draft that waits for a teacher. */
  status: string;
  appliedItems: string[];
  adjustments: Adjustment[];
  feedbackMd: string;
  aiConfidence: number | null;
  anchors?: ItemAnchor[];
}

export interface Submission {
  id: string;
  studentName: string;
  status: SubmissionStatus;
  late: boolean;
  total: number | null;
  pages: SubmissionPage[];
  textMd?: string;
  grades?: QuestionGrade[];
}

/** The grade after a change, with what the whole work has now. */
export interface ChangedGrade extends QuestionGrade {
  total: number | null;
}

export interface GradingJob {
  id: string;
  status: 'queued' | 'running' | 'done' | 'failed' | 'cancelled';
  done: number;
  total: number;
}

export interface BatchSummary {
  assignment: { id: string; title: string; points: number };
  rows: {
    submissionId: string;
    studentName: string;
    status: SubmissionStatus;
    total: number | null;
    max: number | null;
    /** Needs a closer look. */
    flagged: boolean;
  }[];
  stats: { graded: number; mean: number | null };
}

export interface SchoolOverview {
  org: { name: string };
  counts: { classes: number; teachers: number; students: number; guardians: number };
  usage: { studyMinutes: number; weeklyActive: number };
  policy: SchoolPolicy;
}
