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
import { ClassApi, rowsIn } from './class-api';

interface SubmittedPage {
  /** The key of the stored photo. */
  blob: string;
  questionIds: readonly string[];
}

export interface GradeChange {
  appliedItems: readonly string[];
  adjustments: readonly Adjustment[];
  status: 'approved' | 'edited';
}

type FeedbackTarget = { submissionId: string } | { assignmentId: string };

const feedbackPath = (target: FeedbackTarget) =>
  'submissionId' in target
    ? path`/edu/submissions/${target.submissionId}/feedback.pdf`
    : path`/edu/assignments/${target.assignmentId}/feedback.pdf`;

const gradesPath = (assignmentId: string) => path`/edu/assignments/${assignmentId}/grades.csv`;

export class GradingApi extends ClassApi {
  async submissions(assignmentId: string): Promise<Submission[]> {
    return rowsIn(await this.api(path`/edu/assignments/${assignmentId}/submissions`), 'submissions');
  }

  submit(assignmentId: string, body: { pages: readonly SubmittedPage[] }): Promise<unknown> {
    return this.api(path`/edu/assignments/${assignmentId}/submissions`, post(body));
  }

  bulkUpload(assignmentId: string, body?: object): Promise<unknown> {
    return this.api(path`/edu/assignments/${assignmentId}/bulk`, post(body));
  }

  async bulkConfirm(assignmentId: string, draft: unknown): Promise<Submission[]> {
    const answer = await this.api(path`/edu/assignments/${assignmentId}/bulk/confirm`, post({ draft }));
    return rowsIn(answer, 'submissions');
  }

  grade(assignmentId: string, body?: object): Promise<GradingJob> {
    return this.api(path`/edu/assignments/${assignmentId}/grade`, post(body));
  }

  gradingJob(jobId: string): Promise<GradingJob> {
    return this.api(path`/edu/grading-jobs/${jobId}`);
  }

  updateQuestionGrade(gradeId: string, change: GradeChange): Promise<ChangedGrade> {
    return this.api(path`/edu/question-grades/${gradeId}`, patch(change));
  }

  /** For a question whose grade was never saved. */
  gradeByHand(submissionId: string, questionId: string, change: GradeChange): Promise<ChangedGrade> {
    return this.api(path`/edu/submissions/${submissionId}/question-grades/${questionId}`, put(change));
  }

  regradeWithAi(gradeId: string): Promise<QuestionGrade> {
    return this.api(path`/edu/question-grades/${gradeId}/regrade`, post());
  }

  release(assignmentId: string, body?: object): Promise<{ released: unknown[] }> {
    return this.api(path`/edu/assignments/${assignmentId}/release`, post(body));
  }

  submission(id: string): Promise<Submission> {
    return this.api(path`/edu/submissions/${id}`);
  }

  requestRegrade(submissionId: string, body: { questionId: string; message: string }): Promise<unknown> {
    return this.api(path`/edu/submissions/${submissionId}/regrade-requests`, post(body));
  }

  regradeRequests(classId: string): Promise<unknown> {
    return this.api(path`/edu/classes/${classId}/regrade-requests`);
  }

  resolveRegrade(requestId: string, body: object = {}): Promise<unknown> {
    return this.api(path`/edu/regrade-requests/${requestId}`, patch(body));
  }

  insights(classId: string): Promise<unknown> {
    return this.api(path`/edu/classes/${classId}/insights`);
  }

  assignPractice(classId: string, body?: object): Promise<unknown> {
    return this.api(path`/edu/classes/${classId}/practice`, post(body));
  }

  // Assignments without a class, which somebody grades for themselves

  createBatch(body?: object): Promise<unknown> {
    return this.api('/edu/assignments', post(body));
  }

  batches(): Promise<unknown> {
    return this.api('/edu/assignments?personal=1');
  }

  batchSummary(assignmentId: string): Promise<BatchSummary> {
    return this.api(path`/edu/assignments/${assignmentId}/summary`);
  }

  gradesCsvUrl(assignmentId: string): string {
    return `/v1${gradesPath(assignmentId)}`;
  }

  gradesCsv(assignmentId: string): Promise<string> {
    return this.text(gradesPath(assignmentId));
  }

  feedbackPdfUrl(target: FeedbackTarget): string {
    return `/v1${feedbackPath(target)}`;
  }

  feedbackPdf(target: FeedbackTarget): Promise<Response> {
    return this.raw(feedbackPath(target));
  }

  // Systems in which schools keep their courses

  lmsStatus(): Promise<unknown> {
    return this.api('/edu/lms/status');
  }

  lmsCourses(provider: LmsProvider): Promise<unknown> {
    return this.api(`/edu/lms/${provider}/courses`);
  }

  lmsWork(provider: LmsProvider, courseId: string): Promise<unknown> {
    return this.api(`/edu/lms/${provider}${path`/courses/${courseId}/work`}`);
  }

  lmsImport(provider: LmsProvider, body?: object): Promise<unknown> {
    return this.api(`/edu/lms/${provider}/import`, post(body));
  }

  lmsLink(classId: string, body?: object): Promise<unknown> {
    return this.api(path`/edu/classes/${classId}/lms/link`, post(body));
  }

  lmsSync(classId: string, kinds: readonly string[]): Promise<unknown> {
    return this.api(path`/edu/classes/${classId}/lms/sync`, post({ kinds }));
  }

  lmsRoster(classId: string): Promise<unknown> {
    return this.api(path`/edu/classes/${classId}/lms/roster`);
  }

  passback(assignmentId: string, body?: object): Promise<unknown> {
    return this.api(path`/edu/assignments/${assignmentId}/passback`, post(body));
  }
}

type LmsProvider = 'classroom' | 'canvas';
