// Classes, the work that is handed in there, and its grades.

import { randomUUID } from 'node:crypto';
import type { GradingJob, QuestionGrade, Submission } from '@ruvo/protocol/learning/class-answers';
import { DEFAULT_SCHOOL_POLICY } from '@ruvo/protocol/learning/class-policy';
import { Adjustment, type AssignmentQuestion } from '@ruvo/protocol/learning/grading-records';
import { z } from 'zod';
import type { App } from '../app';
import { companyOf } from '../company/company';
import { ownState } from '../own-state';
import { readBody } from '../read-body';
import { notFound, Refusal } from '../refusal';
import type { Account, World } from '../world';
import { blobOf } from './capture';
import {
  type Classroom,
  draftGrade,
  firstClasses,
  firstWorks,
  gradeAll,
  newClass,
  OPEN_CLASS,
  scoreOf,
  totalOf,
  type Work,
} from './homework';

/** For each worksheet that the assistant grades. */
const GRADING_MS = 1500;

/**
 * What an account knows of school, with classes and works found by their ids. The functions below
 * change these records in place, so they rely on getting the same objects at each call.
 */
export const schoolOf = ownState((account: Account) => ({
  classes: new Map(firstClasses(account).map((classroom) => [classroom.record.id, classroom])),
  works: new Map(firstWorks(account).map((work) => [work.assignment.id, work])),
  jobs: new Map<string, GradingJob>(),
  regradeRequests: [] as { submissionId: string; questionId: string; message: string }[],
}));

/**
 * Entering a class twice is harmless: the known class is kept with its members, and the name and
 * role given the second time are ignored.
 */
export const enter = (account: Account, id: string, name: string, role = 'student'): Classroom => {
  const { classes } = schoolOf(account);
  const known = classes.get(id) ?? newClass({ id, name, role });
  classes.set(id, known);
  return known;
};

const classNamed = (account: Account, id: string): Classroom => {
  const classroom = schoolOf(account).classes.get(id);
  if (!classroom) throw notFound('class');
  return classroom;
};

const workNamed = (account: Account, id: string): Work => {
  const work = schoolOf(account).works.get(id);
  if (!work) throw notFound('assignment');
  return work;
};

const worksIn = (account: Account, classId: string) =>
  [...schoolOf(account).works.values()].filter(({ assignment }) => assignment.classId === classId);

/**
 * Work that belongs to no class counts as the user's own and may be graded by them. Otherwise the
 * role in the class decides.
 */
const isTaught = (account: Account, { assignment }: Work) =>
  !assignment.classId || classNamed(account, assignment.classId).record.role !== 'student';

function onlyTeacher(account: Account, work: Work) {
  if (!isTaught(account, work)) throw new Refusal(403, 'forbidden', 'Only the teacher can do this.');
}

/** A class as its members see it now. */
function shownClass(account: Account, { record, members }: Classroom) {
  const works = worksIn(account, record.id);
  // Graded by the assistant but not yet settled by a teacher: once each question is approved or
  // edited, the status moves on to reviewed. Students are shown 0 instead of this number.
  const waiting = works.flatMap(({ submissions }) => submissions).filter(({ status }) => status === 'graded');
  const students = members.filter(({ role, status }) => role === 'student' && status === 'active');
  const isTeacher = record.role !== 'student';
  const counts = {
    assignments: works.length,
    students: students.length,
    toGrade: isTeacher ? waiting.length : 0,
  };
  return { ...record, counts };
}

export function classes(app: App, world: World) {
  app.post('/v1/edu/join', async (c) => {
    const { code } = await readBody(c, z.object({ code: z.string() }));
    if (code !== OPEN_CLASS.code)
      throw new Refusal(404, 'unknown_code', 'No class has this code. Check it with your teacher.');
    return c.json(shownClass(c.var.account, enter(c.var.account, OPEN_CLASS.id, OPEN_CLASS.name)));
  });
  app.get('/v1/edu/classes', (c) =>
    c.json([...schoolOf(c.var.account).classes.values()].map((known) => shownClass(c.var.account, known))),
  );
  app.get('/v1/edu/classes/:id', (c) =>
    c.json(shownClass(c.var.account, classNamed(c.var.account, c.req.param('id')))),
  );
  app.get('/v1/edu/classes/:id/assignments', (c) => {
    const { record } = classNamed(c.var.account, c.req.param('id'));
    return c.json(worksIn(c.var.account, record.id).map(({ assignment }) => assignment));
  });
  app.get('/v1/edu/classes/:id/members', (c) => {
    const { record, members } = classNamed(c.var.account, c.req.param('id'));
    // Checked after the class has been found, so an unknown class is a 404 and a student's own
    // class a 403.
    if (record.role === 'student')
      throw new Refusal(403, 'forbidden', 'Only teachers see who is in the class.');
    return c.json(members);
  });

  app.get('/v1/edu/school', (c) => {
    const { name, kind } = companyOf(world);
    // The school page exists only where the company is a school.
    if (kind !== 'school') throw notFound('school');
    return c.json({
      org: { name },
      counts: { classes: 48, teachers: 31, students: 1234, guardians: 900 },
      usage: { studyMinutes: 5400, weeklyActive: 812 },
      policy: { ...DEFAULT_SCHOOL_POLICY, locks: { ...DEFAULT_SCHOOL_POLICY.locks, tutorMode: true } },
    });
  });

  assignments(app);
  grading(app, world);
}

/** Takes the place of what the account's user has handed in before. */
function handIn(account: Account, { assignment, submissions }: Work, pages: Submission['pages']): Submission {
  const handedIn: Submission = {
    id: `${assignment.id}-own`,
    studentName: account.name,
    status: 'submitted',
    late: assignment.dueAt !== null && Date.parse(assignment.dueAt) < Date.now(),
    total: null,
    pages,
  };
  // Emptied in place, because this is the work's own array; assigning a new one to the local name
  // would leave the work as it was.
  submissions.splice(0, submissions.length, handedIn);
  return handedIn;
}

/** Tells whether the quiz belongs to an assignment. Its answers go to the teacher then. */
export function handInQuiz(account: Account, quizId: string): boolean {
  // The answers stay with the quiz, so the submission has no pages.
  const work = [...schoolOf(account).works.values()].find(({ assignment }) => assignment.quizId === quizId);
  if (work) handIn(account, work, []);
  return work !== undefined;
}

const SubmittedPages = z.object({
  pages: z.array(z.object({ blob: z.string(), questionIds: z.array(z.string()) })).min(1),
});

function assignments(app: App) {
  app.get('/v1/edu/assignments/:id', (c) => c.json(workNamed(c.var.account, c.req.param('id')).assignment));
  app.get('/v1/edu/assignments/:id/rubric', (c) =>
    c.json({ items: workNamed(c.var.account, c.req.param('id')).rubric }),
  );
  app.get('/v1/edu/assignments/:id/submissions', (c) =>
    c.json({ submissions: workNamed(c.var.account, c.req.param('id')).submissions }),
  );
  app.post('/v1/edu/assignments/:id/submissions', async (c) => {
    const { account } = c.var;
    const work = workNamed(account, c.req.param('id'));
    const { pages } = await readBody(c, SubmittedPages);
    // One missing file refuses the whole submission before anything is replaced, so what was
    // handed in earlier survives.
    if (pages.some(({ blob }) => !blobOf(account, blob)))
      throw new Refusal(400, 'invalid', 'pages: a file is missing');
    // Turns the keys of photos into addresses. The blob route answers them without a sign-in only
    // if access is present.
    const shown = pages.map(({ blob, questionIds }) => ({
      url: `/v1/blobs/${blob}?access=${blob}`,
      questionIds,
    }));
    return c.json(handIn(account, work, shown));
  });
  app.get('/v1/edu/assignments/:id/summary', (c) => {
    const { assignment, submissions } = workNamed(c.var.account, c.req.param('id'));
    // Leaves out submissions without a total but keeps a total of 0: from 8, null and 0 come two
    // graded ones with a mean of 4.
    const totals = submissions.flatMap(({ total }) => total ?? []);
    // A row is flagged when the assistant was unsure of at least one grade: 0.65 is flagged and
    // 0.7 is not. Grades that a teacher wrote have no confidence and do not count. Without totals
    // the mean is null, not a division by zero.
    return c.json({
      assignment: { id: assignment.id, title: assignment.title, points: assignment.points },
      rows: submissions.map(({ id, studentName, status, total, grades = [] }) => ({
        submissionId: id,
        studentName,
        status,
        total,
        max: assignment.points,
        flagged: grades.some(({ aiConfidence }) => aiConfidence !== null && aiConfidence < 0.7),
      })),
      stats: {
        graded: totals.length,
        mean: totals.length > 0 ? totals.reduce((sum, total) => sum + total, 0) / totals.length : null,
      },
    });
  });

  app.get('/v1/edu/submissions/:id', (c) =>
    c.json(submissionNamed(c.var.account, c.req.param('id')).submission),
  );
  app.post('/v1/edu/submissions/:id/regrade-requests', async (c) => {
    const { submission } = submissionNamed(c.var.account, c.req.param('id'));
    // Trimmed before it is measured, so a message of spaces around two letters is refused.
    const asked = await readBody(c, z.object({ questionId: z.string(), message: z.string().trim().min(3) }));
    schoolOf(c.var.account).regradeRequests.push({ submissionId: submission.id, ...asked });
    return c.json({});
  });
  app.get('/v1/edu/classes/:id/regrade-requests', (c) => {
    const { record } = classNamed(c.var.account, c.req.param('id'));
    // Requests are kept in one list for the whole account, so those of a class are found through
    // the submissions to its assignments.
    const handedIn = worksIn(c.var.account, record.id).flatMap(({ submissions }) => submissions);
    const { regradeRequests } = schoolOf(c.var.account);
    return c.json(regradeRequests.filter((asked) => handedIn.some(({ id }) => id === asked.submissionId)));
  });
}

/**
 * Submissions have no index of their own, so each work is searched. The work comes along because
 * callers need it for the teacher check and for the score.
 */
function submissionNamed(account: Account, id: string) {
  for (const work of schoolOf(account).works.values()) {
    const submission = work.submissions.find((known) => known.id === id);
    if (submission) return { work, submission };
  }
  throw notFound('submission');
}

/** New pages take the place of the old ones, and nobody has graded them. */
export function handInAgain(account: Account, id: string) {
  const { submission } = submissionNamed(account, id);
  // Addresses that hold the submission's id get a new one, and a drawn page with such a key then
  // shows another hand: "-again" adds 557 to the sum of its characters, which shifts the slant by
  // 4 of 7. Addresses without the id stay as they are.
  const pages = submission.pages.map((page) => ({ ...page, url: page.url.replace(id, `${id}-again`) }));
  // Changes the record itself, so the work's list shows it at once. The old grades must go as
  // well, or they would count towards the next total.
  Object.assign(submission, { status: 'submitted', total: null, grades: undefined, pages });
}

/**
 * What a teacher may send. There is no score among it, because changed works that out, and the
 * only statuses are the two that count as settled.
 */
const GradeChange = z.object({
  appliedItems: z.array(z.string()),
  adjustments: z.array(Adjustment),
  status: z.enum(['approved', 'edited']),
});

function grading(app: App, world: World) {
  app.post('/v1/edu/assignments/:id/grade', (c) => {
    const { account } = c.var;
    const work = workNamed(account, c.req.param('id'));
    onlyTeacher(account, work);
    // Only work that nobody has begun on. A second request while the first job runs finds nothing,
    // since its submissions are already marked as grading, and gets a job with a total of 0.
    const waiting = work.submissions.filter(({ status }) => status === 'submitted');
    const job: GradingJob = { id: randomUUID(), status: 'queued', done: 0, total: waiting.length };
    schoolOf(account).jobs.set(job.id, job);
    // Not awaited, so the job is returned at once and the client asks for its progress by id. A
    // pause that is cut short rejects, and then the job ends as cancelled instead of staying open.
    void gradeOneByOne(world, work, waiting, job).catch(() => {
      job.status = 'cancelled';
    });
    return c.json(job);
  });
  app.get('/v1/edu/grading-jobs/:id', (c) => {
    const job = schoolOf(c.var.account).jobs.get(c.req.param('id'));
    if (!job) throw notFound('grading job');
    return c.json(job);
  });
  app.post('/v1/edu/assignments/:id/release', (c) => {
    const work = workNamed(c.var.account, c.req.param('id'));
    onlyTeacher(c.var.account, work);
    // Only what is fully reviewed is released. The rest stays as it is and can follow with a later
    // request, and the answer names those released now.
    const released = work.submissions.filter(({ status }) => status === 'reviewed');
    for (const submission of released) submission.status = 'released';
    return c.json({ released: released.map(({ id }) => id) });
  });

  app.patch('/v1/edu/question-grades/:id', async (c) => {
    const { work, submission, question, grade } = gradeNamed(c.var.account, c.req.param('id'));
    onlyTeacher(c.var.account, work);
    // The sent fields replace their old values, while the others, such as the feedback, remain.
    return c.json(changed(work, submission, question, { ...grade, ...(await readBody(c, GradeChange)) }));
  });
  app.put('/v1/edu/submissions/:id/question-grades/:questionId', async (c) => {
    const { work, submission } = submissionNamed(c.var.account, c.req.param('id'));
    onlyTeacher(c.var.account, work);
    const question = work.assignment.questions.find(({ id }) => id === c.req.param('questionId'));
    if (!question) throw notFound('question');
    // Starts a teacher's own grade from a draft, without feedback or confidence, so the summary
    // does not flag it. The constant stands where gradeAll is given chance, which makes the draft
    // the same each time.
    const blank = { ...draftGrade(work, submission, question, () => 1), feedbackMd: '', aiConfidence: null };
    return c.json(changed(work, submission, question, { ...blank, ...(await readBody(c, GradeChange)) }));
  });
  app.post('/v1/edu/question-grades/:id/regrade', async (c) => {
    const { work, submission, question, grade: before } = gradeNamed(c.var.account, c.req.param('id'));
    onlyTeacher(c.var.account, work);
    await world.pause(GRADING_MS);
    // It changes its mind, so that everybody sees that it has looked again.
    const again = {
      ...draftGrade(work, submission, question, () => 0),
      score: before.score,
      feedbackMd: 'I looked again, more closely.',
    };
    // The total is taken out: this route answers with the grade alone, unlike the two above.
    const { total: _, ...grade } = changed(work, submission, question, again);
    return c.json(grade);
  });
}

async function gradeOneByOne(world: World, work: Work, waiting: readonly Submission[], job: GradingJob) {
  // Happens before the first pause and so before the request is answered, which keeps a second job
  // from taking the same submissions.
  for (const submission of waiting) submission.status = 'grading';
  await world.pause(GRADING_MS);
  job.status = 'running';
  for (const submission of waiting) {
    // One pause while queued and one for each submission: three of them take 4 × 1500 = 6000 ms of
    // the world's time. The count goes up after each, so a client can show progress.
    await world.pause(GRADING_MS);
    gradeAll(work, submission, Math.random);
    job.done += 1;
  }
  job.status = 'done';
}

/**
 * Finds a grade by id together with all that changed needs. A grade whose question is no longer in
 * the assignment counts as not found.
 */
function gradeNamed(account: Account, id: string) {
  for (const work of schoolOf(account).works.values()) {
    for (const submission of work.submissions) {
      const grade = submission.grades?.find((known) => known.id === id);
      const question = work.assignment.questions.find((known) => known.id === grade?.questionId);
      if (grade && question) return { work, submission, question, grade };
    }
  }
  throw notFound('grade');
}

/**
 * The one place through which single grades change, so that score, total and status stay in step.
 * The total must be taken after the new grade is in the list, and the status is judged by that
 * list as well.
 */
function changed(work: Work, submission: Submission, question: AssignmentQuestion, change: QuestionGrade) {
  const grade = { ...change, score: scoreOf(work, question, change) };
  // Takes out the grade with the same id and adds the new one at the end, so a changed grade is
  // not counted twice.
  submission.grades = [...(submission.grades ?? []).filter(({ id }) => id !== grade.id), grade];
  submission.total = totalOf(submission);
  // Each question needs a grade that a teacher has approved or edited. With two of three approved
  // and one still a draft, the submission stays as it was.
  const isReviewed = work.assignment.questions.every(({ id }) =>
    submission.grades?.some(({ questionId, status }) => questionId === id && /approved|edited/.test(status)),
  );
  // Moves forward only from these two statuses, so a correction to released work does not withdraw
  // it.
  if (isReviewed && /^(submitted|graded)$/.test(submission.status)) submission.status = 'reviewed';
  return { ...grade, total: submission.total };
}
