// Work that was handed in, and its grades.

import type {
  BatchSummary,
  ChangedGrade,
  GradingJob,
  QuestionGrade,
  Submission,
} from '@ruvo/protocol/learning/class-answers';
import type { Adjustment } from '@ruvo/protocol/learning/grading-records';
import { patch, path, post, put } from '../calls/request-options';
import type { EduCalls } from './edu-calls';
import { type Needs, readAs, readRowsAs } from './read-as';

interface SubmittedPage {
  /** The key of the stored photo. */
  blob: string;
  questionIds: readonly string[];
}

export interface RegradeRequest {
  submissionId: string;
  questionId: string;
  message: string;
}

/**
 * Body shared by updateQuestionGrade, which names a saved grade by its id, and gradeByHand, which
 * names the submission and the question instead. No member is optional, so a caller that alters
 * one list still has to pass the other list and the status.
 */
export interface GradeChange {
  appliedItems: readonly string[];
  adjustments: readonly Adjustment[];
  status: 'approved' | 'edited';
}

/**
 * What a grade needs in order to be shown, alone or inside a SUBMISSION. Adjustments without a
 * text as their reason are dropped singly: of two with one unreadable, one stays. A filled list
 * with no readable row makes the whole grade unreadable, while an empty list is fine.
 */
const GRADE: Needs = {
  id: '',
  submissionId: '',
  questionId: '',
  status: '',
  appliedItems: [],
  adjustments: [{ reason: '' }],
};
/**
 * The question mark lets a submission pass without grades, or with none that fit GRADE; its
 * `grades` is then undefined. `pages` has no such mark: without that list a submission is dropped
 * from a list of them, and submission() rejects.
 */
const SUBMISSION: Needs = {
  id: '',
  studentName: '',
  status: '',
  pages: [{ url: '', questionIds: [] }],
  'grades?': [GRADE],
};

type FeedbackTarget = { submissionId: string } | { assignmentId: string };

/**
 * Tells the targets apart at run time by which member is present, so an object carrying both ids
 * gets the submission's path. The path lacks /v1, because `raw` adds it and feedbackPdfUrl puts it
 * in front itself.
 */
const feedbackPath = (target: FeedbackTarget) =>
  'submissionId' in target
    ? path`/edu/submissions/${target.submissionId}/feedback.pdf`
    : path`/edu/assignments/${target.assignmentId}/feedback.pdf`;

const gradesPath = (assignmentId: string) => path`/edu/assignments/${assignmentId}/grades.csv`;

/**
 * eduApi spreads these methods into one object with those of the other topics, where a later
 * spread replaces an earlier member of the same name. A method added here needs a name that no
 * other topic uses.
 */
export const gradingApi = ({ api, raw, text }: EduCalls) => ({
  // Accepts the list by itself or under `submissions`. Rows that don't fit SUBMISSION are left
  // out, so the result can be shorter than what was sent. An empty list gives an empty result, but
  // a filled one without a fitting row rejects.
  submissions(assignmentId: string): Promise<Submission[]> {
    return readRowsAs(SUBMISSION, api(path`/edu/assignments/${assignmentId}/submissions`), 'submissions');
  },

  submit(assignmentId: string, body: { pages: readonly SubmittedPage[] }): Promise<unknown> {
    return api(path`/edu/assignments/${assignmentId}/submissions`, post(body));
  },

  bulkUpload(assignmentId: string, body?: object): Promise<unknown> {
    return api(path`/edu/assignments/${assignmentId}/bulk`, post(body));
  },

  bulkConfirm(assignmentId: string, draft: unknown): Promise<Submission[]> {
    const answer = api(path`/edu/assignments/${assignmentId}/bulk/confirm`, post({ draft }));
    return readRowsAs(SUBMISSION, answer, 'submissions');
  },

  // Gives a job, not the grades: its id goes to gradingJob, which reads the status again. Both
  // check the id and the status and pass the rest on as it came.
  grade(assignmentId: string, body?: object): Promise<GradingJob> {
    return readAs({ id: '', status: '' }, api(path`/edu/assignments/${assignmentId}/grade`, post(body)));
  },

  gradingJob(jobId: string): Promise<GradingJob> {
    return readAs({ id: '', status: '' }, api(path`/edu/grading-jobs/${jobId}`));
  },

  updateQuestionGrade(gradeId: string, change: GradeChange): Promise<ChangedGrade> {
    return readAs(GRADE, api(path`/edu/question-grades/${gradeId}`, patch(change)));
  },

  /** For a question whose grade was never saved. */
  gradeByHand(submissionId: string, questionId: string, change: GradeChange): Promise<ChangedGrade> {
    const url = path`/edu/submissions/${submissionId}/question-grades/${questionId}`;
    return readAs(GRADE, api(url, put(change)));
  },

  regradeWithAi(gradeId: string): Promise<QuestionGrade> {
    return readAs(GRADE, api(path`/edu/question-grades/${gradeId}/regrade`, post()));
  },

  release(assignmentId: string, body?: object): Promise<{ released: unknown[] }> {
    // An empty `released` list passes and a missing one rejects. The elements aren't looked at,
    // hence unknown[].
    return readAs({ released: [] }, api(path`/edu/assignments/${assignmentId}/release`, post(body)));
  },

  submission(id: string): Promise<Submission> {
    return readAs(SUBMISSION, api(path`/edu/submissions/${id}`));
  },

  // The submission's id travels in the path, so the type keeps it out of the body.
  requestRegrade(submissionId: string, body: Omit<RegradeRequest, 'submissionId'>): Promise<unknown> {
    return api(path`/edu/submissions/${submissionId}/regrade-requests`, post(body));
  },

  regradeRequests(classId: string): Promise<unknown> {
    return api(path`/edu/classes/${classId}/regrade-requests`);
  },

  resolveRegrade(requestId: string, body: object = {}): Promise<unknown> {
    return api(path`/edu/regrade-requests/${requestId}`, patch(body));
  },

  insights(classId: string): Promise<unknown> {
    return api(path`/edu/classes/${classId}/insights`);
  },

  assignPractice(classId: string, body?: object): Promise<unknown> {
    return api(path`/edu/classes/${classId}/practice`, post(body));
  },

  // Assignments without a class, which somebody grades for themselves

  createBatch(body?: object): Promise<unknown> {
    return api('/edu/assignments', post(body));
  },

  batches(): Promise<unknown> {
    return api('/edu/assignments?personal=1');
  },

  batchSummary(assignmentId: string): Promise<BatchSummary> {
    // Without `as const` the members would widen to string, which doesn't fit the '' that Needs
    // asks for.
    const assignment = { id: '', title: '' } as const;
    const rows = [{ submissionId: '', studentName: '' }] as const;
    return readAs({ assignment, rows, stats: {} }, api(path`/edu/assignments/${assignmentId}/summary`));
  },

  // Builds a string and sends nothing. It starts at /v1, so the server's address has to be put in
  // front.
  gradesCsvUrl(assignmentId: string): string {
    return `/v1${gradesPath(assignmentId)}`;
  },

  gradesCsv(assignmentId: string): Promise<string> {
    return text(gradesPath(assignmentId));
  },

  feedbackPdfUrl(target: FeedbackTarget): string {
    return `/v1${feedbackPath(target)}`;
  },

  feedbackPdf(target: FeedbackTarget): Promise<Response> {
    // A PDF is binary and would be spoiled if read as text, so the caller gets the Response and
    // reads the body.
    return raw(feedbackPath(target));
  },

  // Systems in which schools keep their courses

  lmsStatus(): Promise<unknown> {
    return api('/edu/lms/status');
  },

  lmsCourses(provider: LmsProvider): Promise<unknown> {
    return api(`/edu/lms/${provider}/courses`);
  },

  lmsWork(provider: LmsProvider, courseId: string): Promise<unknown> {
    return api(`/edu/lms/${provider}${path`/courses/${courseId}/work`}`);
  },

  lmsImport(provider: LmsProvider, body?: object): Promise<unknown> {
    return api(`/edu/lms/${provider}/import`, post(body));
  },

  lmsLink(classId: string, body?: object): Promise<unknown> {
    return api(path`/edu/classes/${classId}/lms/link`, post(body));
  },

  lmsSync(classId: string, kinds: readonly string[]): Promise<unknown> {
    return api(path`/edu/classes/${classId}/lms/sync`, post({ kinds }));
  },

  lmsRoster(classId: string): Promise<unknown> {
    return api(path`/edu/classes/${classId}/lms/roster`);
  },

  passback(assignmentId: string, body?: object): Promise<unknown> {
    return api(path`/edu/assignments/${assignmentId}/passback`, post(body));
  },
});

type LmsProvider = 'classroom' | 'canvas';
